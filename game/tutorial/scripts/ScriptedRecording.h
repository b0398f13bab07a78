#pragma once

#include <memory>
#include <string>

struct Cassette;

/// A recording of the tutorial's bundle, by the names of its two texts. Throws when one is missing or can't be read.
std::shared_ptr<const Cassette> LoadScriptedRecording(const std::string& recording, const std::string& metadata);
