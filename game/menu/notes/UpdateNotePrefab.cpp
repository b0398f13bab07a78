/*
 * Fills the page of one note: the page sets its heading and link, then creates an object for each
 * section and hands it the data with its resolved text. Sections keep the order of the note, with
 * dividers between them.
 */
#include "game/menu/notes/UpdateNotePrefab.h"

#include "engine/ui/layout/LayoutElement.h"
#include "game/menu/notes/UpdateNoteDB.h"
#include "services/links/Links.h"

static const engine::Registered<UpdateNotePrefab> registeredUpdateNotePrefab;
static const engine::Registered<UpdateNotePrefabSection> registeredUpdateNotePrefabSection;

void UpdateNotePrefabSection::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("sectionImageContainer", sectionImageContainer)("sectionImage", sectionImage)("sectionContent", sectionContent);
}

void UpdateNotePrefabSection::Initialize(const UpdateNoteSection& section, std::string text) {
    sectionContent->SetText(std::move(text));
    sectionImageContainer->SetActive(!section.sectionSprite.IsEmpty());
    if (section.sectionSprite.IsEmpty()) return;
    sectionImage->SetPicture(section.sectionSprite);
    sectionImage->Rect().Fill(section.horizontalOffset.x, 0, section.horizontalOffset.y, 0);

    auto& place = *sectionImageContainer->GetComponent<engine::LayoutElement>();
    glm::vec2 size = place.Preferred();
    // Each axis is overridden on its own: a preferred size of 200 by 100 with an override of 0 by
    // 150 becomes 200 by 150.
    for (const int axis : {0, 1})
        if (section.preferredSizeOverride[axis] > 0) size[axis] = section.preferredSizeOverride[axis];
    place.SetMin(size);
    place.SetPreferred(size);
}

void UpdateNotePrefab::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("title", title)("date", date)("linkObject", linkObject)("linkTitle", linkTitle);
    f("sectionsContainer", sectionsContainer)("sectionPrefab", sectionPrefab)("sectionDivider", sectionDivider);
    f.Method("OpenLink", this, &UpdateNotePrefab::OpenLink);
}

// Meant for a fresh page: sections are appended and none are removed, so a second call would put
// its sections below the first ones.
void UpdateNotePrefab::SetUpdateNote(const UpdateNote& note) {
    title->SetText(note.UpdateNoteTitle());
    date->SetText(note.updateNoteDate);
    date->object->SetActive(!note.updateNoteDate.empty());
    linkObject->SetActive(note.updateLink.active);
    linkTitle->SetText(note.updateLink.text);
    link = note.updateLink.link;

    const auto& sections = note.updateNoteSections;
    for (std::size_t i = 0; i < sections.size(); ++i) {
        engine::Instantiate(*sectionPrefab, sectionsContainer.Get())
            ->GetComponent<UpdateNotePrefabSection>()
            ->Initialize(sections[i], note.UpdateNoteContent(i));
        // No divider follows the last section, whatever its flag. Of three sections with the flag
        // set on the second, only the first gets a divider.
        if (i + 1 < sections.size() && !sections[i].hideDivider)
            engine::Instantiate(*sectionDivider, sectionsContainer.Get());
    }
}

void UpdateNotePrefab::OpenLink() {
    if (!link.empty()) services::Links::OpenFromText(link);
}
