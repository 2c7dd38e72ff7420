#pragma once

#include <optional>

// Nothing when there is no such file. One that is there and can't be read throws: taken for a new one, it would be
// written over.
std::optional<std::string> readWhole(const std::string& path);

// The folder in which a server keeps everything. An end at any moment leaves all files of
// one write in their former state or all in their new one.
class Store {
public:
    using Files = std::map<std::string, std::string>; // name to content

    explicit Store(std::string folder);
    ~Store();
    Store(const Store&) = delete;

    // False when another server, such as that of a second window, keeps this store, or when it can't be read or
    // written. Either may pass: claim() tries again.
    bool isOwned() const { return lock >= 0; }
    bool isAnothers() const { return isKeptElsewhere; }
    bool claim();

    // Throws when the folder can't be listed.
    std::set<std::string> namesEndingIn(const std::string& extension) const;
    // As readWhole does.
    std::optional<std::string> read(const std::string& name) const;
    // False when the disk refuses or the store is another's; nothing has changed then.
    bool write(const Files& files);
    bool remove(const std::string& name);
    // A damaged file goes where nobody reads it or writes over it, and may be mended by hand.
    bool setAside(const std::string& name);

private:
    void recover();
    bool settle();

    std::string folder;
    int lock = -1;
    bool isKeptElsewhere = false;
    Files journal; // written as one file, and not yet each in its own
};
