#pragma once

#include "engine/drawing/Picture.h"

#include <glm/vec2.hpp>
#include <vector>

namespace engine {
class Fields;
}
class CatalogCheck;

/// A paragraph of an update note.
struct UpdateNoteSection {
    engine::Picture sectionSprite;      ///< Optional. Shown beside the text.
    glm::vec2 horizontalOffset{0};      ///< Space to the left and right of the picture.
    glm::vec2 preferredSizeOverride{0}; ///< Size of the picture. 0 keeps the layout's.
    std::string updateNoteContent;      ///< Used if the language has no text for the section.
    bool hideDivider = false;

    void Describe(engine::Fields& f);
};

/// What has changed in a version. Its texts are in the database "Notes": the title under its tag, and the sections
/// under "tag-0", "tag-1" and so on.
struct UpdateNote {
    struct UpdateLink {
        bool active = false;
        std::string text, link;
        void Describe(engine::Fields& f);
    };
    std::string updateNoteTitle, updateNoteTag, updateNoteDate;
    UpdateLink updateLink;
    std::vector<UpdateNoteSection> updateNoteSections;

    std::string UpdateNoteTitle() const;
    std::string UpdateNoteContent(std::size_t section) const;
    std::string SectionTag(std::size_t section) const;

    void Describe(engine::Fields& f);
};

struct UpdateNoteDB {
    std::vector<UpdateNote> updateNotes; ///< Sorted from newest to oldest.

    /// Returns the notes from the content, or a single one that says that there are none.
    static std::vector<UpdateNote> GetUpdateNotes();

    void Describe(engine::Fields& f);
    void Audit(CatalogCheck& check) const;
};
