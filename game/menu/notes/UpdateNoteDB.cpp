/*
 * Supplies the update notes from a catalog and resolves their texts. A text is looked up by tag in
 * the Notes database first, and the string stored in the note serves only when the database has
 * none. The audit asks for the same tags, so it reports a missing text even though the stored
 * string would stand in for it.
 */
#include "game/menu/notes/UpdateNoteDB.h"

#include "engine/assets/Assets.h"
#include "game/core/bundles/Catalog.h"
#include "game/core/texts/LocText.h"

namespace {

Catalog<UpdateNoteDB> updateNoteCatalog("databases/UpdateNotesDB", &AssetManager::LoadUpdateNotesDB);

bool HasNotesText(const std::string& tag) { return LocalizationManager::HasText(tag, XMLDatabase::Notes); }

std::string NotesTextOr(const std::string& tag, const std::string& otherwise) {
    return HasNotesText(tag) ? LocalizationManager::GetTextWithTag(tag, {}, XMLDatabase::Notes) : otherwise;
}

} // namespace

void UpdateNoteSection::Describe(engine::Fields& f) {
    f("sectionSprite", sectionSprite)("horizontalOffset", horizontalOffset)("preferredSizeOverride",
                                                                            preferredSizeOverride);
    f("updateNoteContent", updateNoteContent)("hideDivider", hideDivider);
}

void UpdateNote::UpdateLink::Describe(engine::Fields& f) { f("active", active)("text", text)("link", link); }

void UpdateNote::Describe(engine::Fields& f) {
    f("updateNoteTitle", updateNoteTitle)("updateNoteTag", updateNoteTag)("updateNoteDate", updateNoteDate);
    f("updateLink", updateLink)("updateNoteSections", updateNoteSections);
}

std::string UpdateNote::SectionTag(std::size_t section) const { return fmt::format("{}-{}", updateNoteTag, section); }
std::string UpdateNote::UpdateNoteTitle() const { return NotesTextOr(updateNoteTag, updateNoteTitle); }

// The stored content is fetched before the lookup runs, so an index past the last section throws
// even if the database has a text for it.
std::string UpdateNote::UpdateNoteContent(std::size_t section) const {
    return NotesTextOr(SectionTag(section), updateNoteSections.at(section).updateNoteContent);
}

void UpdateNoteDB::Describe(engine::Fields& f) { f("updateNotes", updateNotes); }

// The notes are copied out, so callers own what they get. The fallback puts its texts into the
// stored strings and has exactly one section, so it goes through the same page code as a real
// note.
std::vector<UpdateNote> UpdateNoteDB::GetUpdateNotes() {
    if (const auto& notes = updateNoteCatalog.Get().updateNotes; !notes.empty()) return notes;
    return {{.updateNoteTitle = LocText("txtNoUpdateNotesTitle").Get(),
             .updateNoteSections = {{.updateNoteContent = LocText("txtNoUpdateNotes").Get()}}}};
}

void UpdateNoteDB::Audit(CatalogCheck& check) const {
    for (const UpdateNote& note : updateNotes) {
        check.That(HasNotesText(note.updateNoteTag), "There is no text for the note '{}'", note.updateNoteTag);
        for (std::size_t i = 0; i < note.updateNoteSections.size(); ++i) {
            const engine::Picture& picture = note.updateNoteSections[i].sectionSprite;
            check.That(HasNotesText(note.SectionTag(i)), "There is no text {}", note.SectionTag(i));
            // A section may go without a picture, so an empty one passes.
            check.That(picture.IsEmpty() || engine::Assets::FindResource(picture.ToText()), "There is no picture {}",
                       picture.ToText());
        }
    }
}
