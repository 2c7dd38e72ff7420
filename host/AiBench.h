#pragma once

// The slowest choice of one general, move search included, when 40 generals with ten skills
// each face each other on 40 x 40 cells of mixed ground. It sets up a game state of its own.
double slowestChoiceMilliseconds();
