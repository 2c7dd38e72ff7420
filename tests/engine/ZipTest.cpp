#include <sys/stat.h>
#include <zip.h>

#include "TestFolder.h"

namespace {

struct Packed {
    std::string name, content;
    mode_t mode = S_IFREG | 0644;
};

void pack(const std::string& path, const std::vector<Packed>& entries) {
    constexpr uLong kMadeByUnix = 3 << 8;
    zipFile zip = zipOpen64(path.c_str(), APPEND_STATUS_CREATE);
    for (const Packed& entry : entries) {
        zip_fileinfo info{};
        info.external_fa = static_cast<uLong>(entry.mode) << 16;
        zipOpenNewFileInZip4_64(zip, entry.name.c_str(), &info, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 6, 0,
                                -MAX_WBITS, DEF_MEM_LEVEL, Z_DEFAULT_STRATEGY, nullptr, 0, kMadeByUnix, 0, 0);
        zipWriteInFileInZip(zip, entry.content.data(), entry.content.size());
        zipCloseFileInZip(zip);
    }
    zipClose(zip, nullptr);
}

constexpr uint64_t kRoom = 1000;

} // namespace

TEST(Zip, unpacksFoldersAndFiles) {
    TestFolder folder;
    pack(folder / "a.zip", {{"patch/", ""}, {"patch/json/a.json", "[1]"}, {"empty", ""}});
    std::vector<unsigned> steps;
    ASSERT_TRUE(ZipArchive::extract(folder / "a.zip", folder / "out", kRoom,
                                    [&](unsigned done, unsigned total) { steps.push_back(done * 10 + total); }));
    EXPECT_EQ(FileUtils::getInstance()->getStringFromFile(folder / "out/patch/json/a.json"), "[1]");
    EXPECT_EQ(FileUtils::getInstance()->getFileSize(folder / "out/empty"), 0);
    EXPECT_EQ(steps, (std::vector<unsigned>{13, 23, 33}));
}

TEST(Zip, refusesWhatCouldLeaveTheFolderOrFillTheDisk) {
    const std::vector<std::pair<const char*, Packed>> cases = {
        {"absolute", {"/evil", "x"}},
        {"upwards", {"a/../../evil", "x"}},
        {"backslash", {"..\\evil", "x"}},
        {"drive", {"c:evil", "x"}},
        {"link", {"evil", "/etc/passwd", S_IFLNK | 0777}},
        {"too large", {"evil", std::string(kRoom + 1, 'x')}},
    };
    for (const auto& [what, entry] : cases) {
        SCOPED_TRACE(what);
        TestFolder folder;
        LogLines log;
        pack(folder / "a.zip", {{"fine", "x"}, entry});
        EXPECT_FALSE(ZipArchive::extract(folder / "a.zip", folder / "out", kRoom));
        EXPECT_FALSE(std::filesystem::exists(folder / "evil"));
        EXPECT_EQ(log.lines.size(), 1u);
    }
}

TEST(Zip, noticesDamage) {
    TestFolder folder;
    LogLines log;
    pack(folder / "a.zip", {{"a", std::string(500, 'a') + "end"}});
    std::string bytes = FileUtils::getInstance()->getStringFromFile(folder / "a.zip");
    bytes[40] ^= 0x55;
    folder.write("b.zip", bytes);
    folder.write("c.zip", "no archive");
    EXPECT_FALSE(ZipArchive::extract(folder / "b.zip", folder / "out", kRoom));
    EXPECT_FALSE(ZipArchive::extract(folder / "c.zip", folder / "out", kRoom));
    EXPECT_FALSE(ZipArchive::extract(folder / "none.zip", folder / "out", kRoom));
}
