#pragma once

// The next prize of a wheel, whose cells have a "weight", and the best of them "rare" 1. Luck grows with
// every plain prize, brings a rare one when it is full (kFullLuck), and ends with any rare one.
const Json::Value& drawCell(const Json::Value& cells, Json::Value& luck);
