#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "engine/platform/Prefs.h"
#include "engine/ui/Label.h"
#include "game/core/texts/AmountText.h"
#include "game/core/texts/HindiCorrector.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/core/texts/TextTable.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/Sources.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <regex>
#include <sstream>

using namespace NbPlayTests;
using Localization = LocalizationManager;

namespace {

std::set<std::string> PlacesIn(const std::string& text) {
    static const std::regex place(R"(\{\d\}|<sprite=\d+>)");
    std::set<std::string> places;
    for (std::sregex_iterator at(text.begin(), text.end(), place), end; at != end; ++at) places.insert(at->str());
    return places;
}

} // namespace

TEST(Texts, ExistForEveryUsedTag) {
    const GameDriver game;
    // Leaves out "txtTag", which is the name of a field.
    auto used = FindInSource("game", std::regex(R"re("(txt(?!Tag")[A-Z]\w*)")re"));
    used.merge(FindInSource("game", std::regex(R"re((?:GetTextWithTag|StartText)\("(\w+)")re")));
    used.merge(
        FindInSource("content/layouts", std::regex(R"re((?:(?:txtTag|localizationTag)="|ToastOnClick\()([\w.]+))re")));
    EXPECT_GT(used.size(), 20u);
    const auto hasText = [](const std::string& tag) {
        for (int database = 0; database < databaseCount; ++database)
            if (Localization::HasText(tag, static_cast<XMLDatabase>(database))) return true;
        return false;
    };
    for (const auto& [tag, file] : used) EXPECT_TRUE(hasText(tag)) << tag << " in " << file;
}

TEST(Texts, MatchInEveryLanguage) {
    const GameDriver game;
    ASSERT_GE(Localization::Languages().size(), 4u);
    for (int number = 0; number < databaseCount; ++number) {
        const auto database = static_cast<XMLDatabase>(number);
        const TextTable english = TextFiles::Read(database, "EN");
        for (const LocalizedLanguage& language : Localization::Languages()) {
            const TextTable other = TextFiles::Read(database, language.languageCode);
            EXPECT_EQ(other.size(), english.size()) << language.languageName;
            for (const auto& [tag, text] : english) {
                const auto found = other.find(tag);
                if (found == other.end()) ADD_FAILURE() << language.languageName << " lacks " << tag;
                else EXPECT_EQ(PlacesIn(found->second), PlacesIn(text)) << language.languageName << " " << tag;
            }
        }
    }
}

TEST(Texts, KeepLanguageAfterRestart) {
    GameDriver game;
    game.StartGame();
    Localization::SetLocalizedLanguage("DE");
    game.Wait(2);
    EXPECT_NE(FindText("Kampf"), nullptr);
    EXPECT_EQ(FindText("Battle"), nullptr);

    Localization::Initialize(); // as after a restart
    EXPECT_EQ(Localization::CurrentLanguage().languageCode, "DE");
    EXPECT_EQ(Localization::GetTextWithTag("txtNextArena", {"5", "{0}"}), "Noch 5 bis {0}");
    EXPECT_EQ(AmountText(1'234'567), "1,23M");
    EXPECT_EQ(Localization::GetTextInLanguage("txtYes", "ZH"), "是");
    EXPECT_EQ(Localization::GetTextWithTag("txtNobodyWroteThis"), "");

    engine::Prefs::SetText(Localization::LANG_PREF_KEY, "XX"); // a language that only an older version had
    Localization::Initialize();
    EXPECT_EQ(Localization::CurrentLanguage().languageCode, "EN");
    EXPECT_EQ(Localization::GetTextWithTag("txtYes"), "Yes");
}

TEST(Texts, BrokenFileNeverMixesWithOthers) {
    class BrokenNotes : public engine::AssetSource {
    public:
        bool Has(const std::string& path) const override { return path == "bundles/localization/Notes-DE.xml"; }
        std::optional<std::string> Read(const std::string& path) const override {
            return Has(path) ? std::optional<std::string>("<texts><string name='a'") : std::nullopt;
        }
        std::vector<std::string> List() const override { return {}; }
    };
    const GameDriver game;
    Localization::SetLocalizedLanguage("HI");
    engine::Assets::Add(std::make_shared<BrokenNotes>());
    EXPECT_THROW(Localization::SetLocalizedLanguage("DE"), std::runtime_error);
    EXPECT_EQ(Localization::CurrentLanguage().languageCode, "HI");
    EXPECT_EQ(Localization::GetTextWithTag("txtYes"), "हाँ");
    EXPECT_THROW(TextFiles::Parse("<t><string name='a' text='1'/><string name='a' text='2'/></t>", "Twice"),
                 std::runtime_error);
    const char* twice = "<t><string name='a' text='1'/><string name='a' text='2'/><string name='b' text='3'/></t>";
    EXPECT_EQ(TextFiles::Parse(twice, "strings-EN"), (TextTable{{"a", "1"}, {"b", "3"}}));
}

TEST(Texts, HindiFitsFontsWithReadyClusters) {
    const HindiCorrector corrector(R"([["क्ष", "\uf337"], ["क्", "\uf33a"], ["कि", "\uf311क"]])");
    const std::pair<const char*, const char*> cases[] = {
        {"कि", "\uf311क"}, {"क्षक्", "\uf337\uf33a"}, {"घि  घि", "िघ  िघ"}, {" ि", " ि"}, {"Level 5", "Level 5"}};
    for (const auto& [text, shown] : cases) EXPECT_EQ(corrector.Correct(text), shown);
}

TEST(Texts, WrapperSetsLabel) {
    GameDriver game;
    engine::SceneObject* object = engine::SceneObject::Create("Name");
    auto* label = object->AddComponent<engine::Label>();
    engine::Component* wrapper = object->AddComponent(*engine::ComponentType::Find("TextWrapper"));
    engine::FromJson(R"({"text": "हिन्दी"})", *wrapper);
    game.PlayFrames(1);
    EXPECT_EQ(label->Text(), "हिन्दी");
}
