#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace fs = std::filesystem;

// A fault in a source file. The text opens with the file and, where there is
// one, the line, as compilers print it.
struct Failure : std::runtime_error {
    using std::runtime_error::runtime_error;
    Failure(const std::string& where, const std::string& what) : std::runtime_error(where + ": " + what) {}
};

struct Source {
    std::string feature;
    std::string name; // below the folder that was asked for, "/" between levels
    fs::path path;
};

// The part of the tool that makes a product. When its sources change, its
// products are made anew, and only those.
enum class Craft { Files, Paint, Sound };

// One file of the game's root: where it goes, what it is made from, and how.
struct Product {
    std::string path;
    uint64_t ingredients = 0;
    std::function<std::string()> make;
    std::string origin; // names the source in messages
    Craft craft = Craft::Files;
};

// Everything that the game's root shall hold. Each kind of resource has a
// collector that reads its lists and adds the products; run() then makes only
// those whose ingredients differ from last time, and removes what has no
// source any more.
class Plan {
public:
    explicit Plan(fs::path source) : source(std::move(source)) {}

    // The files below resources/<feature>/FOLDER in the order of the features.
    std::vector<Source> filesIn(const std::string& folder, const std::string& extension = "") const;
    // resources/<feature>/NAME of every feature that has it.
    std::vector<Source> filesNamed(const std::string& name) const;

    void add(Product product);
    void addCopy(const Source& from, const std::string& path);
    void fail(const std::string& message) { failures.push_back(message); }

    // True when every product stands at its place in OUT.
    bool run(const fs::path& out);

    std::map<std::string, Product> products;
    std::vector<std::string> failures;

private:
    std::vector<std::string> features() const;

    fs::path source;
};

// Files of the root that are joined like tables when several features have them.
constexpr const char* kJoinedSettings[] = {"function.txt", "settings.json"};

using Collector = void (*)(Plan&);

// A kind of resource announces itself: static AddCollector tables(collectTables);
struct AddCollector {
    explicit AddCollector(Collector collector) { all().push_back(collector); }
    static std::vector<Collector>& all();
};

uint64_t hashOf(std::string_view bytes, uint64_t seed = 0xcbf29ce484222325u);
std::string readFile(const fs::path& path);
void writeFile(const fs::path& path, std::string_view bytes);
std::string trimmed(std::string_view text);
// The lines of a list with their numbers, without remarks and empty ones.
std::vector<std::pair<int, std::string>> linesOf(const std::string& text, char remark = '#');
