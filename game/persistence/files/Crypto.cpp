#include "game/persistence/files/Crypto.h"

#include <memory>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <openssl/sha.h>
#include <stdexcept>

namespace {

const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::string Transform(bool encrypt, std::string_view input, std::string_view key, std::string_view initialisation) {
    if (key.size() != Crypto::keySize || initialisation.size() != Crypto::blockSize)
        throw std::invalid_argument("the keys of the saves aren't set");
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                                 &EVP_CIPHER_CTX_free);
    std::string output(input.size() + Crypto::blockSize, '\0');
    int written = 0, rest = 0;
    const bool whole =
        cipher != nullptr &&
        EVP_CipherInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, Bytes(key), Bytes(initialisation), encrypt) == 1 &&
        EVP_CipherUpdate(cipher.get(), Bytes(output), &written, Bytes(input), static_cast<int>(input.size())) == 1 &&
        EVP_CipherFinal_ex(cipher.get(), Bytes(output) + written, &rest) == 1;
    if (!whole) throw std::runtime_error(encrypt ? "encryption failed" : "the content is damaged or has another key");
    output.resize(static_cast<std::size_t>(written + rest));
    return output;
}

} // namespace

std::string Crypto::Encrypt(std::string_view text, std::string_view key, std::string_view initialisation) {
    return Transform(true, text, key, initialisation);
}

std::string Crypto::Decrypt(std::string_view bytes, std::string_view key, std::string_view initialisation) {
    return Transform(false, bytes, key, initialisation);
}

std::string Crypto::FromBase64(std::string_view text) {
    std::string bytes(text.size() / 4 * 3, '\0');
    if (text.size() % 4 != 0 || EVP_DecodeBlock(Bytes(bytes), Bytes(text), static_cast<int>(text.size())) < 0)
        throw std::invalid_argument("invalid Base64 text");
    while (text.ends_with('=')) { // the decoder counts the padding as zero bytes
        bytes.pop_back();
        text.remove_suffix(1);
    }
    return bytes;
}

std::string Crypto::KeyFromPassword(std::string_view password) {
    std::string key(SHA256_DIGEST_LENGTH, '\0');
    SHA256(Bytes(password), password.size(), Bytes(key));
    return key;
}

std::string Crypto::RandomBytes(std::size_t count) {
    std::string bytes(count, '\0');
    if (RAND_bytes(Bytes(bytes), static_cast<int>(count)) != 1)
        throw std::runtime_error("random bytes aren't available");
    return bytes;
}
