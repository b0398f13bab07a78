#pragma once

#include <memory>
#include <string>

struct Cassette;

/// Loads a recording from the tutorial bundle, by the names of its two text assets. Throws an exception if one is
/// missing or can't be read.
std::shared_ptr<const Cassette> LoadScriptedRecording(const std::string& recording, const std::string& metadata);
