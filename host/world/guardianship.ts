/** What somebody does who guards a broadcaster, and what they get for it. The activity's page says the same. */
export const guardianship = { hours: 24, diamonds: 10, reward: { name: '玫瑰', count: 3, picture: 'rose' } }
