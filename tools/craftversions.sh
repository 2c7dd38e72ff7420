# craftversions.sh TOOLS OUT: the hashes of the tool's sources, in the order of
# its crafts: files, pictures, sounds.
mkdir -p "$(dirname "$2")"
for folder in "$1" "$1/paint" "$1/sound"; do
    cat "$folder"/*.cpp "$folder"/*.h | sha1sum | sed 's/\([0-9a-f]*\).*/"\1",/'
done >"$2"
