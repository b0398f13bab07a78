#pragma once

#include "game/persistence/files/FileType.h"

#include <string>

/// Turns the text of a file type into the bytes of its file, and back. A copy may be used on any thread.
class FileCipher {
public:
    /// Throws when the deployment has no keys.
    explicit FileCipher(FileType file);

    std::string Encrypt(const std::string& text) const;
    std::string Decrypt(const std::string& bytes) const;
    /// The JSON in a file of this format or the one before, which `wasOlder` tells. Throws when the file is damaged.
    std::string DecryptJson(const std::string& bytes, bool* wasOlder = nullptr) const;

private:
    FileType file;
    std::string key, initialisation;
};
