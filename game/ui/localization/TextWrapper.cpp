#include "engine/assets/Assets.h"
#include "engine/ui/Label.h"
#include "game/core/texts/HindiCorrector.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/core/texts/LocalizedLanguage.h"

/// A fixed text for the label on this object, written so that the language's font can show it:
///
///     <Label/> <TextWrapper text="हिन्दी"/>
class TextWrapper : public engine::Component {
public:
    void OnStart() override {
        auto* label = GetComponent<engine::Label>();
        if (label == nullptr) return;
        const std::string& glyphTable = LocalizationManager::CurrentLanguage().glyphTable;
        label->SetText(glyphTable.empty() ? text : HindiCorrector(engine::Assets::Read(glyphTable)).Correct(text));
    }
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("text", text);
    }

private:
    std::string text;
};

static const engine::Registered<TextWrapper> registeredTextWrapper;
