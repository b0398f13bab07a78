#include "game/persistence/files/FileCipher.h"

#include "game/core/settings/Deployment.h"
#include "game/persistence/files/Crypto.h"
#include "game/persistence/legacy/Legacy.h"

#include <nlohmann/json.hpp>

FileCipher::FileCipher(FileType file)
    : file(file), key(Crypto::FromBase64(Deployment::Text(FileTypes::KeySetting(file)))),
      initialisation(Crypto::FromBase64(Deployment::Text("saves/initialisation"))) {
    // Without a key, every file would seem damaged.
    if (key.empty() || initialisation.empty()) throw std::logic_error("the deployment has no keys for the saves");
    key.resize(Crypto::keySize); // shorter keys are padded with zeros
}

std::string FileCipher::Encrypt(const std::string& text) const { return Crypto::Encrypt(text, key, initialisation); }
std::string FileCipher::Decrypt(const std::string& bytes) const { return Crypto::Decrypt(bytes, key, initialisation); }

std::string FileCipher::DecryptJson(const std::string& bytes, bool* wasOlder) const {
    std::string text = Decrypt(bytes);
    const bool isOlder = Legacy::IsObjectStream(text);
    if (isOlder) text = Legacy::JsonOfStream(file, text);
    // Damaged bytes may still decrypt to a text, but hardly ever to complete JSON.
    if (!nlohmann::json::accept(text)) throw std::runtime_error("the content is damaged");
    if (wasOlder != nullptr) *wasOlder = isOlder;
    return text;
}
