/*
 * Turns a clip's XML into tracks of timed keys and a list of events, and works out a track's value
 * at a given time. `Read` sorts the child elements into events and tracks, and `ReadTrack` keeps
 * each value both as text and, where it parses, as numbers. While a clip plays, `KeyAt` picks the
 * key that applies and `ValueAt` blends from it to the next one. `Find` goes through
 * `AnimationFile`, which calls `Read` and keeps the result.
 */
#include "engine/animation/AnimationClip.h"

#include "engine/animation/AnimationFile.h"
#include "engine/core/Text.h"
#include "engine/values/Color.h"

#include <algorithm>
#include <glm/common.hpp>
#include <pugixml.hpp>

namespace engine {
namespace {

// Fills the components in order and leaves the rest as they were: "0 0.5 0" sets x, y and z.
// Returns false at the first part that isn't a number.
bool ReadNumbers(std::string_view text, glm::vec4& value) {
    if (text.starts_with('#')) {
        Color color;
        color.FromText(text);
        value = {color.r, color.g, color.b, color.a};
        return true;
    }
    int count = 0;
    try {
        for (const std::string_view part : text::Split(text, ' '))
            if (!part.empty()) value[std::min(count++, 3)] = static_cast<float>(text::ParseDouble(part));
    } catch (const std::invalid_argument&) {
        return false;
    }
    // "1.3" becomes (1.3, 1.3, 1.3, 1.3), which lets a `scale` key be a single number.
    if (count == 1) value = glm::vec4(value.x); // a single number applies to all axes
    return true;
}

// Throws if a key has no space between time and value, which makes the whole file fail to load.
// Keys must be written in ascending order of time, since `KeyAt` and the clip's length rely on it.
AnimationClip::Track ReadTrack(const pugi::xml_node& element) {
    AnimationClip::Track track{.path = element.attribute("path").value(), .property = element.name()};
    if (const auto ease = element.attribute("ease")) track.ease.FromText(ease.value());
    for (const std::string_view written : text::Split(element.attribute("keys").value(), ',')) {
        const std::string_view key = text::Trim(written);
        const std::size_t space = key.find(' ');
        if (space == std::string_view::npos)
            throw std::invalid_argument(
                fmt::format("'{}' isn't a key for {}: write a time and a value", key, track.property));
        AnimationClip::Key& read = track.keys.emplace_back();
        read.time = static_cast<float>(text::ParseDouble(key.substr(0, space)));
        read.text = text::Trim(key.substr(space));
        // The result doesn't matter here: for a value such as a picture's name, the text is what
        // counts.
        ReadNumbers(read.text, read.value);
    }
    return track;
}

} // namespace

// Needs at least one key. If two keys have the same time, the later one in the list wins, which
// gives a sudden jump.
const AnimationClip::Key& AnimationClip::Track::KeyAt(float time) const {
    const auto next = std::find_if(keys.begin(), keys.end(), [time](const Key& key) { return key.time > time; });
    return next == keys.begin() ? *next : next[-1];
}

glm::vec4 AnimationClip::Track::ValueAt(float time) const {
    const Key& from = KeyAt(time);
    // Covers the time after the last key, before the first one and exactly on a key. Past this
    // line there is a next key with a later time, so the division below can't be by zero.
    if (&from == &keys.back() || time <= from.time) return from.value;
    const Key& to = *(&from + 1);
    // With keys at 0.1 and 0.4, time 0.25 gives (0.25 - 0.1) / 0.3 = 0.5, which the easing then
    // bends.
    return glm::mix(from.value, to.value, ease((time - from.time) / (to.time - from.time)));
}

AnimationClip AnimationClip::Read(const pugi::xml_node& element) {
    AnimationClip clip;
    clip.loops = element.attribute("loop").as_bool();
    for (const pugi::xml_node& child : element.children()) {
        if (child.type() != pugi::node_element) continue;
        if (std::string_view(child.name()) == "event") {
            clip.calls.push_back({child.attribute("time").as_float(), child.attribute("call").value(),
                                  child.attribute("argument").value()});
            clip.length = std::max(clip.length, clip.calls.back().time);
        } else {
            clip.tracks.push_back(ReadTrack(child));
            clip.length = std::max(clip.length, clip.tracks.back().keys.back().time);
        }
    }
    // Stable, so that events with the same time are called in the order of the file.
    std::stable_sort(clip.calls.begin(), clip.calls.end(),
                     [](const Call& a, const Call& b) { return a.time < b.time; });
    // A written length replaces the computed one. A longer one holds the last values for a while
    // before the clip ends or repeats.
    clip.length = element.attribute("length").as_float(clip.length);
    return clip;
}

const AnimationClip* AnimationClip::Find(const std::string& name) {
    return AnimationFile<AnimationClip>::Find(name, "clip");
}

float AnimationClip::LengthOf(const std::string& name) {
    const AnimationClip* clip = Find(name);
    return clip != nullptr ? clip->length : 0;
}

} // namespace engine
