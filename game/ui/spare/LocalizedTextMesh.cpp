/*
 * Fills a `WorldText` with the text for its tag at creation and again after each language change.
 * Both go through `Localize`, which sets the text and a matching font.
 */
#include "engine/world/WorldText.h"
#include "game/ui/localization/LocalizationBase.h"

/// Shows the text for a tag in this object's `WorldText`, in the player's language.
class LocalizedTextMesh : public engine::Component {
public:
    using Needs = engine::WorldText;

    std::string txtTag;
    LocText::Values formattedValues;

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("txtTag", txtTag)("formattedValues", formattedValues);
        localization.Describe(f);
    }

    void OnCreate() override {
        // Kept because `Localize` overwrites the label's font. Each language's font is chosen from
        // the layout's original one, not from the previous language's replacement.
        ownFont = GetComponent<engine::WorldText>()->font;
        LocalizationManager::OnLanguageChangedEvent.Subscribe(this, [this](const LocalizedLanguage&) { Localize(); });
        Localize();
    }

private:
    void Localize() {
        auto& label = *GetComponent<engine::WorldText>();
        label.text = localization.TextOf(txtTag, formattedValues);
        label.font = LocalizationBase::FontFor(ownFont);
    }

    LocalizationBase localization;
    std::string ownFont;
};

static const engine::Registered<LocalizedTextMesh> registeredLocalizedTextMesh;
