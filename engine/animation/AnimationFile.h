/*
 * Loads an XML file from "animations/" when it is first asked for, lets `T::Read` parse it, and
 * keeps the result in a table that exists once per type `T`.
 */
#pragma once

#include "engine/assets/Assets.h"
#include "engine/core/Log.h"

#include <memory>
#include <pugixml.hpp>
#include <string>
#include <unordered_map>

namespace engine {

/// Reads each file in "animations/" only once. A missing file is ignored, and an unreadable one is logged.
template <class T> class AnimationFile {
public:
    static const T* Find(const std::string& name, const char* rootElement) {
        // This table is never deleted and its entries are never replaced, so callers can keep the
        // returned pointers, and pointers into the results, until the program ends.
        static auto* files = new std::unordered_map<std::string, std::unique_ptr<const T>>;
        const auto [found, isNew] = files->try_emplace(name);
        // A null result stays in the table too, so a broken file is logged once and not tried
        // again.
        if (isNew) found->second = Read("animations/" + name + ".xml", rootElement);
        return found->second.get();
    }

private:
    static std::unique_ptr<const T> Read(const std::string& path, const char* rootElement) {
        const auto content = Assets::TryRead(path);
        if (!content) return nullptr;
        try {
            pugi::xml_document document;
            const auto result = document.load_buffer(content->data(), content->size());
            if (!result) throw std::runtime_error(fmt::format("byte {}: {}", result.offset, result.description()));
            const pugi::xml_node root = document.child(rootElement);
            if (!root) throw std::runtime_error(fmt::format("the root element must be <{}>", rootElement));
            // Exceptions from `T::Read` end in the handler below, so one malformed key discards
            // the whole file.
            return std::make_unique<const T>(T::Read(root));
        } catch (...) {
            Log::CurrentException(path);
            return nullptr;
        }
    }
};

} // namespace engine
