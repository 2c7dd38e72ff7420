// What a script's variables can be filled from and written into, by the numbers of scene
// files. A number that names nothing gives nothing and changes nothing.
#pragma once

class HistoryActor;

std::optional<int> readProperty(HistoryActor& general, int property);
void writeProperty(HistoryActor& general, int property, int value);
