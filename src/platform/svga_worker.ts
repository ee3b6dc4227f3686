// The package would start its decoder from a text of 40 kB, and bring a player of its own along.
import 'svga/dist/parser.js'
