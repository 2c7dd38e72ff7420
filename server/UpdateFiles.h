#pragma once

// The update that the local server offers: one small patch with a few new pictures, so
// that every new player sees how an update comes.
class UpdateFiles {
public:
    // What lies below the folder takes the place of the shipped pictures; without the
    // folder there is no update.
    explicit UpdateFiles(std::string folder) : folder(std::move(folder)) {}

    std::string answerCheck(const std::string& request);
    // Null when there is no such file.
    const std::string* find(const std::string& name);

private:
    void pack();

    std::string folder;
    bool isPacked = false;
    std::string archive;
};
