#include "game/persistence/files/FileCipher.h"

#include "game/core/settings/Deployment.h"
#include "game/persistence/files/Crypto.h"

#include <nlohmann/json.hpp>

FileCipher::FileCipher(FileType file)
    : key(Crypto::FromBase64(Deployment::Text(FileTypes::KeySetting(file)))),
      initialisation(Crypto::FromBase64(Deployment::Text("saves/initialisation"))) {
    if (key.empty() || initialisation.empty()) throw std::logic_error("the deployment has no keys for the saves");
    key.resize(Crypto::keySize); // shorter ones are filled up with zeros
}

std::string FileCipher::Encrypt(const std::string& text) const { return Crypto::Encrypt(text, key, initialisation); }

/// A text may come out of damaged bytes. That it is JSON, to the last bracket, is proof enough that they are whole.
std::string FileCipher::DecryptJson(const std::string& bytes) const {
    std::string text = Crypto::Decrypt(bytes, key, initialisation);
    if (!nlohmann::json::accept(text)) throw std::runtime_error("the content is damaged");
    return text;
}
