/*
 * Makes random tokens, digests and password hashes with OpenSSL and hands them out as hexadecimal
 * text. Failed hashing yields an empty string, which isSameSecret refuses to match, so two
 * failures never count as equal.
 */
#include "server/Secrets.h"

#include "core/MD5Digest.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

namespace {

// Some 50 ms and 16 MB for each guess.
constexpr uint64_t kScryptCost = 16384, kScryptBlock = 8, kScryptLanes = 1, kScryptMemory = 64 << 20;
constexpr size_t kHashBytes = 32;

// The digest sets the length: SHA-256 fills 32 bytes and gives 64 digits, MD5 16 and 32.
std::string digestHex(const EVP_MD* kind, const std::string& text) {
    unsigned char bytes[EVP_MAX_MD_SIZE];
    unsigned int length = 0;
    if (EVP_Digest(text.data(), text.size(), bytes, &length, kind, nullptr) != 1) return "";
    return MD5Digest::bytesToHexString(bytes, length);
}

} // namespace

std::string randomHex(size_t count) {
    std::vector<unsigned char> bytes(count);
    if (RAND_bytes(bytes.data(), static_cast<int>(count)) != 1) std::abort(); // no secret is better than a known one
    return MD5Digest::bytesToHexString(bytes.data(), count);
}

std::string sha256Hex(const std::string& text) { return digestHex(EVP_sha256(), text); }

std::string md5Hex(const std::string& text) { return digestHex(EVP_md5(), text); }

std::string passwordHash(const std::string& password, const std::string& salt) {
    unsigned char bytes[kHashBytes];
    const auto* saltBytes = reinterpret_cast<const unsigned char*>(salt.data());
    // scrypt needs about 128 * 16384 * 8 bytes, 16 MB, which must stay under kScryptMemory or the
    // call fails. The same password and salt must go in to get the same hash.
    if (EVP_PBE_scrypt(password.data(), password.size(), saltBytes, salt.size(), kScryptCost, kScryptBlock,
                       kScryptLanes, kScryptMemory, bytes, sizeof bytes) != 1)
        return "";
    return MD5Digest::bytesToHexString(bytes, sizeof bytes);
}

// CRYPTO_memcmp reads the same count from both, so sizes are compared first.
bool isSameSecret(const std::string& one, const std::string& other) {
    return !one.empty() && one.size() == other.size() && CRYPTO_memcmp(one.data(), other.data(), one.size()) == 0;
}
