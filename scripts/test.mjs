// Everything that must hold before a change lands. Each step ends the run when it fails.
import { spawnSync } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { installChromium, installPackages } from './install.mjs'

installPackages()
const reports = mkdtempSync(join(tmpdir(), 'lvlive-'))
const counts = { passed: 0, failed: 0 }

function run(title, command, ...args) {
  const started = Date.now()
  console.log(`\n— ${title}`)
  const program = command === 'node' ? ['node'] : ['npx', '--no-install', command]
  const { status } = spawnSync(program[0], [...program.slice(1), ...args], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
  console.log(`  ${((Date.now() - started) / 1000).toFixed(1)} s`)
  return status === 0
}

function runTests(title, name, ...args) {
  const report = join(reports, `${name}.json`)
  const fine = run(
    title,
    'vitest',
    'run',
    '--reporter=default',
    '--reporter=json',
    `--outputFile=${report}`,
    ...args,
  )
  const { numPassedTests, numFailedTests } = JSON.parse(readFileSync(report, 'utf8'))
  counts.passed += numPassedTests
  counts.failed += numFailedTests
  return fine && numPassedTests > 0
}

const fine =
  run('Lint', 'biome', 'ci', '--error-on-warnings', '--reporter=summary') &&
  run('Borders', 'node', 'scripts/borders.mjs') &&
  run('Types', 'tsc', '--noEmit') &&
  runTests('Unit tests', 'unit') &&
  run('Build', 'vite', 'build', '--logLevel=warn') &&
  run('Sizes', 'node', 'scripts/sizes.mjs') &&
  installChromium() &&
  runTests('Journeys', 'journeys', '--config', 'journeys/vitest.config.ts')

rmSync(reports, { recursive: true })
console.log(`\n${counts.passed} passed, ${counts.failed} failed`)
process.exit(fine ? 0 : 1)
