#pragma once

// Files are written beside their place, as "name.PROCESS-N.part" or "name.N.part", and then
// renamed. This removes those that a killed process left anywhere below the folder; to be
// called before this process writes there.
void removeHalfWrittenFiles(const std::string& folder);
