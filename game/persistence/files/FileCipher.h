#pragma once

#include "game/persistence/files/FileType.h"

#include <string>

/// Encrypts and decrypts the texts of one file type, with the key from the deployment's settings.
class FileCipher {
public:
    /// Throws when the deployment has no key: every file would look damaged.
    explicit FileCipher(FileType file);

    std::string Encrypt(const std::string& text) const;
    /// Throws when the bytes are damaged.
    std::string DecryptJson(const std::string& bytes) const;

private:
    std::string key, initialisation;
};
