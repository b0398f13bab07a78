#include "engine/assets/Assets.h"
#include "engine/ui/Label.h"
#include "game/core/texts/HindiCorrector.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/core/texts/LocalizedLanguage.h"

/// Sets a fixed text on this object's label, converted so that the current language's font can display it:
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
