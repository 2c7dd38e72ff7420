#pragma once

#include <optional>

// The folder in which a server keeps everything. An end at any moment leaves all files of
// one write in their former state or all in their new one.
class Store {
public:
    using Files = std::map<std::string, std::string>; // name to content

    explicit Store(std::string folder);
    ~Store();
    Store(const Store&) = delete;

    // False while another server, such as that of a second window, keeps this store.
    bool isOwned() const { return lock >= 0; }

    std::vector<std::string> namesEndingIn(const std::string& extension) const;
    // Nothing when there is no such file.
    std::optional<std::string> read(const std::string& name) const;
    // False when the disk refuses or the store is another's; nothing has changed then.
    bool write(const Files& files);
    bool remove(const std::string& name);

private:
    void recover();
    bool settle();

    std::string folder;
    int lock = -1;
    Files journal; // written as one file, and not yet each in its own
};
