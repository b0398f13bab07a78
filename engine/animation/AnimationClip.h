#pragma once

#include "engine/tween/Easing.h"

#include <glm/vec4.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace pugi {
class xml_node;
}

namespace engine {

/// A short animation of an object and everything below it. The files are in "animations/":
///
///     <clip length="0.4">
///         <scale keys="0 1, 0.1 1.3, 0.4 1" ease="OutQuad"/>
///         <move path="Body/Arm" keys="0 0 0 0, 0.2 0 0.5 0, 0.4 0 0 0"/>
///         <color path="Body" keys="0 #ffffff, 0.1 #ff0000, 0.4 #ffffff"/>
///         <event time="0.3" call="Fire" argument="2"/>
///     </clip>
///
/// - `move`, `turn` (in degrees) and `scale` are relative to the object's original state, so that a clip fits any
///   object. `active` is its active flag.
/// - Every other name is a field of one of its components, such as color, picture or fillAmount. If there is no
///   field `alpha`, this name stands for the opacity of `color`.
/// - A key is a time in seconds and a value. Decimal numbers, vectors and colours change gradually between keys,
///   everything else changes abruptly.
/// - An event calls a method that a component on the animator's object lists in `Describe`.
struct AnimationClip {
    struct Key {
        float time = 0;
        glm::vec4 value{0};
        std::string text;
    };
    struct Track {
        std::string path, property;
        Easing ease = Ease::InOutSine;
        std::vector<Key> keys;

        /// Returns the last key at or before this time, or the first key if there is none.
        const Key& KeyAt(float time) const;
        glm::vec4 ValueAt(float time) const;
    };
    struct Call {
        float time = 0;
        std::string method, argument;
    };

    float length = 0; ///< In seconds. By default, the time of its last key or event.
    bool loops = false;
    std::vector<Track> tracks;
    std::vector<Call> calls; // sorted by time

    /// Returns nullptr if there is no such clip.
    static const AnimationClip* Find(const std::string& name);
    /// Returns the clip's length in seconds, or 0 if there is no such clip.
    static float LengthOf(const std::string& name);
    static AnimationClip Read(const pugi::xml_node& element);
};

} // namespace engine
