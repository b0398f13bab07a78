#pragma once

#include "game/persistence/files/FileType.h"

#include <string>

/// Encrypts and decrypts the text of one type of save file. A copy of this object can be used on any thread.
class FileCipher {
public:
    /// Throws if the deployment has no keys.
    explicit FileCipher(FileType file);

    std::string Encrypt(const std::string& text) const;
    std::string Decrypt(const std::string& bytes) const;
    /// Returns the JSON in a file of the current or previous format, and sets `wasOlder`. Throws if it is damaged.
    std::string DecryptJson(const std::string& bytes, bool* wasOlder = nullptr) const;

private:
    FileType file;
    std::string key, initialisation;
};
