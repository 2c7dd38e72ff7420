#pragma once

// The value under a key. What the map lacks counts as 0.
template <class Map>
typename Map::mapped_type entryOf(const Map& map, const typename Map::key_type& key) {
    const auto found = map.find(key);
    return found == map.end() ? typename Map::mapped_type() : found->second;
}
