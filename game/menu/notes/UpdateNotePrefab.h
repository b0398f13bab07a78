/*
 * Presents one update note as a page that creates its paragraphs from a template and passes each
 * its section and text.
 */
#pragma once

#include "engine/scene/Layout.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

struct UpdateNote;
struct UpdateNoteSection;

/// A paragraph on the page of an update note.
class UpdateNotePrefabSection : public engine::Component {
public:
    void Initialize(const UpdateNoteSection& section, std::string text);
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::SceneObject> sectionImageContainer;
    engine::Ref<engine::Image> sectionImage;
    engine::Ref<engine::Label> sectionContent;
};

/// The page of one update note.
class UpdateNotePrefab : public engine::Component {
public:
    void SetUpdateNote(const UpdateNote& note);
    void OpenLink();

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::Label> title, date, linkTitle;
    engine::Ref<engine::SceneObject> linkObject, sectionsContainer;
    engine::TemplateName sectionPrefab, sectionDivider;
    // Copied from the note by SetUpdateNote, so OpenLink still works after the note is gone.
    // Nothing is opened while it is empty.
    std::string link;
};
