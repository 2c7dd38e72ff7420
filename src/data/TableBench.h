// How fast the design tables load.
#pragma once

// The time to load all tables into a new store, as a multiple of the time in which
// jsoncpp alone parses the same files.
double measureTablesRatio();
