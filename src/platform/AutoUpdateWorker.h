#pragma once

// Hears how the update goes on, always on the main thread.
class AutoUpdateWorkerDelegate {
public:
    virtual ~AutoUpdateWorkerDelegate() = default;
    // -1: the check failed; 0: there is nothing to install; else the bytes to load.
    virtual void checkUpdateCB(int result) = 0;
    virtual void updateProgressingCB(float fraction) = 0;
    virtual void updateResultCB(bool ok) = 0;
};

// Asks the update server for a newer resource patch, loads it, proves it against the
// digest that the server gave, and installs it. Its scene decides when.
class AutoUpdateWorker : public Ref {
public:
    static AutoUpdateWorker* create() { return createRef<AutoUpdateWorker>(); }

    virtual bool init();
    virtual void checkUpdate();
    // Only after a check that reported a size.
    virtual void downloadUpdate();
    virtual int getPatchVersion() const;
    virtual AutoUpdateWorkerDelegate* getDelegator() const { return delegate; }
    // Null before the delegate goes.
    virtual void setDelegator(AutoUpdateWorkerDelegate* value) { delegate = value; }

    // A patch belongs to the version of the game that it was made for.
    void tryDelete();
    // False for an archive that is damaged, too large, or reaches outside the folder.
    static bool decompress(const std::string& archivePath, const std::string& targetFolder);

private:
    void onChecked(bool ok, const std::string& reply);
    int resultOf(const Json::Value& reply) const;
    void onProgress(long long received, long long expected);
    void install();
    void finish(bool ok);

    std::unique_ptr<Downloader> downloader;
    std::string archivePath;
    std::string checkUrl;
    std::string patchBaseUrl;
    Json::Value lastReply;
    AutoUpdateWorkerDelegate* delegate = nullptr;
};
