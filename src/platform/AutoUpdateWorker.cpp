/*
 * Carries a resource patch from the server's offer to the installed files. checkUpdate posts the
 * package and version, and keeps the reply in lastReply, from which downloadUpdate takes the file
 * name and install the digest and number; a download therefore needs a successful check before it.
 * The results reach the delegate through checkUpdateCB, updateProgressingCB and, at the end of a
 * try, finish. Work that may outlast the worker holds it weakly.
 */
#include "platform/AutoUpdateWorker.h"

#include "core/GameSettings.h"
#include "core/JsonText.h"
#include "model/JsonFields.h"
#include "net/PrivateAddress.h"
#include "platform/JavaCalls.h"
#include "platform/ResourcePatch.h"
#include "platform/Sha256.h"

namespace {

constexpr const char* kPackageVersion = "last_package_version";
// In bytes: 1 GiB for the archive as it arrives, and below it 2 GiB for what it unfolds to.
constexpr long long kMostLoaded = 1ll << 30;
constexpr uint64_t kMostUnpacked = 2ull << 30;
enum Status { kOffered = 100, kNothing = 101 };

bool isNumber(const Json::Value& reply, const char* name) { return jsonMember(reply, name).isNumeric(); }
bool isText(const Json::Value& reply, const char* name) { return jsonMember(reply, name).isString(); }

// Clamped rather than cut off: 5000000000 becomes 2147483647, where a bare cast could turn a huge
// number into a small or negative one.
int numberOf(const Json::Value& reply, const char* name) {
    return static_cast<int>(std::clamp<int64_t>(jsonLong(reply, name), INT32_MIN, INT32_MAX));
}

std::string checkRequest() {
    Json::Value request;
    request["package_name"] = statGetDeviceParams(kStatPackage).getChar();
    request["version"] = statGetDeviceParams(kStatVersion).getChar();
    request["patch_version"] = 0; // the answer's number is compared here
    return jsonToText(request);
}

// The answer comes after this function has returned, so the callback is moved into the request's
// own handler. It hears whether the request succeeded, and the raw body.
void postJson(const std::string& url, const std::string& body, std::function<void(bool, const std::string&)> callback) {
    HttpRequest* request = HttpRequest::create();
    request->setUrl(url);
    request->setRequestType(HttpRequest::Type::POST);
    request->setHeaders({"Content-Type:application/json"});
    request->setRequestData(body);
    request->setResponseCallback([callback = std::move(callback)](HttpClient*, HttpResponse* response) {
        callback(response->isSucceed(), response->getResponseData());
    });
    HttpClient::getInstance()->send(request);
}

// What was read before the patch came may have changed by it.
void forgetReadFiles() {
    FileUtils::getInstance()->purgeCachedEntries();
    LayoutLoader::purge();
    FontMetrics::purge();
    Director::getInstance()->getTextureCache()->removeAllTextures();
}

} // namespace

// The archive has a fixed place, so downloadUpdate can find and remove what an earlier run left
// there.
bool AutoUpdateWorker::init() {
    archivePath = FileUtils::getInstance()->getWritablePath() + "1234.zip";
    checkUrl = GameSettings::getInstance().getText("updateCheck");
    patchBaseUrl = GameSettings::getInstance().getText("patchFiles");
    lastReply = Json::Value();
    return true;
}

int AutoUpdateWorker::getPatchVersion() const { return ResourcePatch::getNumber(); }

// With 1.2 stored and 1.3 running, the patch goes; so it does on a first start, when nothing is
// stored. The wipe comes before the new version is written: if the game is killed in between, the
// next start wipes again instead of keeping a patch of the old version.
void AutoUpdateWorker::tryDelete() {
    UserDefault* settings = UserDefault::getInstance();
    const std::string version = packageVersion();
    if (version == settings->getStringForKey(kPackageVersion)) return;
    ResourcePatch::wipe();
    settings->setStringForKey(kPackageVersion, version);
    settings->flush();
    forgetReadFiles();
}

// The limit is on the unpacked size because a small archive can unfold into far more than was
// loaded.
bool AutoUpdateWorker::decompress(const std::string& archivePath, const std::string& targetFolder) {
    return ZipArchive::extract(archivePath, targetFolder, kMostUnpacked);
}

// --- the check ----------------------------------------------------------------

void AutoUpdateWorker::checkUpdate() {
    // An outdated patch has to go first, since resultOf compares the offer with the number
    // installed.
    tryDelete();
    // The reply may arrive after the scene has dropped the worker; then it is ignored.
    const Weak<AutoUpdateWorker> self(this);
    const auto checked = [self](bool ok, const std::string& reply) {
        if (self.get()) self.get()->onChecked(ok, reply);
    };
    // The digest that comes back is all that proves the patch.
    if (isPrivateAddress(checkUrl)) return postJson(checkUrl, checkRequest(), checked);
    log("no update: \"%s\" is no safe address", checkUrl.c_str());
    checked(false, "");
}

// After a failed request lastReply is null, so resultOf finds no status and answers -1. The
// delegate is looked up when the queued task runs, not now, so one that was cleared meanwhile
// isn't called.
void AutoUpdateWorker::onChecked(bool ok, const std::string& reply) {
    log("in callback2 %s", reply.c_str());
    lastReply = ok ? parseJson(reply) : Json::Value();
    const int result = resultOf(lastReply);
    Director::getInstance()->runOnMainThread([self = Weak<AutoUpdateWorker>(this), result] {
        if (self.get() && self.get()->delegate) self.get()->delegate->checkUpdateCB(result);
    });
}

// Every field that downloadUpdate and install read later is checked here, so a positive result
// means that lastReply is complete. With patch 7 installed, an offer of 7 gives 0, and an offer of
// 8 gives its size_2.
int AutoUpdateWorker::resultOf(const Json::Value& reply) const {
    if (!isNumber(reply, "status")) return -1;
    const int status = numberOf(reply, "status");
    if (status == kNothing) return 0;
    const bool isWhole = isNumber(reply, "patch_version") && isText(reply, "file_2") && isNumber(reply, "size_2") &&
                         isText(reply, "sha256_2");
    if (status != kOffered || !isWhole) return -1;
    return getPatchVersion() >= numberOf(reply, "patch_version") ? 0 : numberOf(reply, "size_2");
}

// --- the patch ----------------------------------------------------------------

void AutoUpdateWorker::downloadUpdate() {
    // The handlers are set before the task is created, so no event of the download can be missed.
    FileUtils::getInstance()->removeFile(archivePath); // of a try that failed: room for the new one
    downloader = std::make_unique<Downloader>();
    downloader->onTaskProgress = [this](const Downloader::Task& task) { onProgress(task.received, task.expected); };
    downloader->onFileTaskSuccess = [this](const Downloader::Task&) { install(); };
    downloader->onTaskError = [this](const Downloader::Task&, const std::string& reason) {
        log("the update can't be loaded: %s", reason.c_str());
        finish(false);
    };
    downloader->createDownloadFileTask(patchBaseUrl + jsonText(lastReply, "file_2"), archivePath);
}

// The limit looks at the bytes that arrived, not at the size that was announced. Where the
// expected size is unknown the fraction stays 0, which also avoids dividing by zero.
void AutoUpdateWorker::onProgress(long long received, long long expected) {
    if (received > kMostLoaded) {
        log("the update is larger than any may be");
        downloader->cancel();
        return finish(false);
    }
    const double fraction = expected > 0 ? static_cast<double>(received) / static_cast<double>(expected) : 0;
    if (delegate) delegate->updateProgressingCB(static_cast<float>(fraction));
}

void AutoUpdateWorker::install() {
    // Shared by the work and its completion, which run one after the other, so the result outlives
    // both this method and the worker.
    const auto ok = std::make_shared<bool>(false);
    // The work runs beside the main thread, so it gets copies of the path, digest and number and
    // never touches the worker's members.
    const auto work = [ok, archive = archivePath, digest = jsonText(lastReply, "sha256_2"),
                       number = numberOf(lastReply, "patch_version")] {
        const std::string found = sha256OfFile(archive);
        // The comparison is by exact text, so the server must write the digest in the same letter
        // case as sha256OfFile. An empty one is refused outright, or it would match an empty
        // result.
        const bool isGenuine = !digest.empty() && found == digest;
        log("%s%s", found.c_str(), isGenuine ? "" : ": the update is not what the server offered");
        *ok = isGenuine && ResourcePatch::install(archive, number);
    };
    AsyncTaskPool::getInstance()->enqueue(work, [self = Weak<AutoUpdateWorker>(this), ok] {
        // Done even if the worker is gone, since the new files concern the whole game, and before
        // finish, because a successful finish leads straight to loading the tables.
        if (*ok) forgetReadFiles();
        if (self.get()) self.get()->finish(*ok);
    });
}

// On success the delegate may remove the scene and release this worker with it, so nothing that
// uses the worker may follow the call.
void AutoUpdateWorker::finish(bool ok) {
    if (delegate) delegate->updateResultCB(ok);
}
