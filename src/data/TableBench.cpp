/*
 * Times the loading of all design tables against bare parsing of the same files with jsoncpp, and
 * returns the ratio. Both sides include reading the files, and of each the fastest of several runs
 * counts.
 */
#include "data/TableBench.h"

#include <chrono>

#include "core/ChessFile.h"
#include "data/ChessData.h"

namespace {

constexpr int kRuns = 15;

// The fastest of several runs, in seconds.
template <class Work>
double fastest(Work work) {
    double best = 1e9;
    for (int run = 0; run < kRuns; ++run) {
        const auto start = std::chrono::steady_clock::now();
        work();
        // Other work on the machine can only lengthen a run, so the minimum comes closest to the
        // real cost.
        best = std::min(best, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
    return best;
}

void parseOnly(const std::string& file) {
    unsigned long length = 0;
    char* text = ChessReadFile(file.c_str(), 0, 0, &length);
    Json::CharReaderBuilder builder;
    builder["collectComments"] = false;
    const std::unique_ptr<Json::CharReader> reader(builder.newCharReader());
    Json::Value document;
    // The result and any parse error are dropped, since only the time is of interest.
    reader->parse(text, text + length, &document, nullptr);
    ChessFree(text);
}

// The names of all files beside the general table.
std::vector<std::string> tableFiles() {
    const auto* const files = FileUtils::getInstance();
    // The path of one known table leads to the folder that holds them all.
    const std::string known = files->fullPathForFilename(getRespath("json/dic_hero.json", 0, 0));
    return files->listFiles(known.substr(0, known.rfind('/')));
}

} // namespace

double measureTablesRatio() {
    ChessData* const former = vxData;
    const double load = fastest([&] {
        // Loading reaches the store through the global, so the global has to point to the new one
        // during the runs. The former store is put back afterwards.
        vxData = new ChessData; // as in the game, its records are never freed
        vxData->ParseData();
    });
    vxData = former;
    const std::vector<std::string> files = tableFiles();
    const double parse = fastest([&] {
        for (const std::string& file : files) parseOnly("json/" + file);
    });
    // A load of 0.6 seconds against 0.2 for parsing gives 3.
    return load / parse;
}
