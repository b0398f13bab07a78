#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"
#include "game/core/texts/LocText.h"

/// Finds the children of a UI element by their paths. If a child is missing, it throws an exception with its path.
///
///     Parts(row).Text("Title", "txtDailyGift");
class Parts {
public:
    explicit Parts(engine::SceneObject& piece) : piece(piece) {}
    /// Finds the children of the object at `path` below `whole`.
    Parts(engine::SceneObject& whole, std::string_view path) : piece(Parts(whole)[path]) {}

    engine::SceneObject& operator[](std::string_view path) const;
    template <class T> T& Get(std::string_view path) const {
        if (T* found = (*this)[path].GetComponent<T>()) return *found;
        throw std::out_of_range((*this)[path].Path() + " has no " + engine::TypeName(typeid(T)));
    }

    // An empty text or picture hides the part.
    void Text(std::string_view path, const LocText& text) const;
    void Picture(std::string_view path, const engine::Picture& picture) const;
    /// Fills a "ui/ProgressBar", and writes the numbers on it, such as "3/10".
    void Bar(std::string_view path, int done, int needed) const;

private:
    engine::SceneObject& piece;
};
