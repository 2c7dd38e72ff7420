/*
 * Seals texts with AES-256-GCM under a random key from a file in the writable directory, and opens
 * them again. A sealed text is the mark, then base64 of nonce, tag and encrypted bytes in this
 * order. Sealing makes a key when none can be read; opening doesn't, since a new key would open
 * nothing that exists. Failures come back as an empty string.
 */
#include "core/DeviceSecret.h"

#include <fcntl.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <sys/stat.h>
#include <unistd.h>

namespace {

constexpr std::string_view kMark = "sealed:";
// A 256-bit key, the nonce length that GCM takes by default in OpenSSL, and a full 128-bit tag.
// The nonce and tag sizes are also offsets in sealed texts, so stored ones stop opening when these
// change.
constexpr size_t kKeySize = 32;
constexpr size_t kNonceSize = 12;
constexpr size_t kTagSize = 16;

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

unsigned char* bytesOf(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
const unsigned char* bytesOf(const std::string& text) { return reinterpret_cast<const unsigned char*>(text.data()); }

std::string readKey(const std::string& path) {
    // O_NOFOLLOW refuses a symbolic link in place of the key file.
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NOFOLLOW);
    if (file < 0) return "";
    // One byte more than a key, so that a longer file shows as 33 bytes read and is refused
    // instead of cut to 32.
    char key[kKeySize + 1];
    const ssize_t size = read(file, key, sizeof key);
    const bool isPrivate = fchmod(file, S_IRUSR | S_IWUSR) == 0;
    close(file);
    if (size != static_cast<ssize_t>(kKeySize) || !isPrivate) return "";
    return {key, kKeySize};
}

// Written aside and renamed, so that a kill leaves a whole key or none.
std::string makeKey(const std::string& path) {
    const std::string key = randomBytes(kKeySize);
    const std::string aside = path + ".new";
    // A leftover of an interrupted attempt would make O_EXCL fail.
    unlink(aside.c_str());
    const int file = open(aside.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, S_IRUSR | S_IWUSR);
    if (file < 0) return "";
    const bool written =
        !key.empty() && write(file, key.data(), key.size()) == static_cast<ssize_t>(key.size()) && fsync(file) == 0;
    if (close(file) == 0 && written && rename(aside.c_str(), path.c_str()) == 0) return key;
    unlink(aside.c_str());
    return "";
}

std::string keyPath() { return FileUtils::getInstance()->getWritablePath() + "device.key"; }

// The cipher with its key, and with the owner as data that must be the same on opening.
Cipher start(const std::string& key, const std::string& nonce, const std::string& owner, bool sealing) {
    Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    int size = 0;
    // Without an output buffer, EVP_CipherUpdate takes the owner as associated data: it enters the
    // tag but is neither encrypted nor stored. A cipher that isn't ready is returned as null.
    const bool ready =
        cipher &&
        EVP_CipherInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, bytesOf(key), bytesOf(nonce), sealing) == 1 &&
        EVP_CipherUpdate(cipher.get(), nullptr, &size, bytesOf(owner), static_cast<int>(owner.size())) == 1;
    if (!ready) cipher.reset();
    return cipher;
}

} // namespace

std::string randomBytes(size_t size) {
    std::string bytes(size, '\0');
    return RAND_bytes(bytesOf(bytes), static_cast<int>(size)) == 1 ? bytes : "";
}

std::string sealSecret(const std::string& secret, const std::string& owner) {
    std::string key = readKey(keyPath());
    if (key.empty()) key = makeKey(keyPath());
    // New for each secret, since GCM must never use a nonce twice with the same key. It needn't be
    // secret and travels with the text.
    const std::string nonce = randomBytes(kNonceSize);
    if (key.empty() || nonce.empty()) {
        log("no key for this device: a secret is not kept");
        return "";
    }
    const Cipher cipher = start(key, nonce, owner, true);
    std::string sealed(secret.size(), '\0');
    std::string tag(kTagSize, '\0');
    int size = 0;
    // The tag exists only after the final step, so it is fetched last.
    const bool done =
        cipher &&
        EVP_CipherUpdate(cipher.get(), bytesOf(sealed), &size, bytesOf(secret), static_cast<int>(secret.size())) == 1 &&
        EVP_CipherFinal_ex(cipher.get(), bytesOf(sealed) + size, &size) == 1 &&
        EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, kTagSize, tag.data()) == 1;
    return done ? std::string(kMark) + base64Encode(nonce + tag + sealed) : "";
}

std::string openSecret(const std::string& sealed, const std::string& owner) {
    if (!isSealedSecret(sealed)) return "";
    const std::string bytes = base64Decode(sealed.substr(kMark.size()));
    const std::string key = readKey(keyPath());
    // Fewer than 12 + 16 = 28 bytes can't hold nonce and tag, and the substr calls below could
    // throw. Exactly 28 stand for an empty secret.
    if (key.empty() || bytes.size() < kNonceSize + kTagSize) return "";
    std::string tag = bytes.substr(kNonceSize, kTagSize);
    const std::string content = bytes.substr(kNonceSize + kTagSize);
    const Cipher cipher = start(key, bytes.substr(0, kNonceSize), owner, false);
    std::string secret(content.size(), '\0');
    int size = 0;
    // The expected tag has to be set before the final step, which compares it. Until that succeeds
    // the decrypted bytes are unproven, so a failure drops them all.
    const bool done = cipher &&
                      EVP_CipherUpdate(cipher.get(), bytesOf(secret), &size, bytesOf(content),
                                       static_cast<int>(content.size())) == 1 &&
                      EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, kTagSize, tag.data()) == 1 &&
                      EVP_CipherFinal_ex(cipher.get(), bytesOf(secret) + size, &size) == 1;
    return done ? secret : "";
}

bool isSealedSecret(const std::string& text) { return text.starts_with(kMark); }
