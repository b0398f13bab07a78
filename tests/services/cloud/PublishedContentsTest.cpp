#include "engine/core/Text.h"
#include "engine/platform/Files.h"
#include "game/core/BuiltInContent.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/events/special/SpecialEventsDataHandler.h"
#include "game/shop/purchases/Purchaser.h"
#include "services/backend/Operator.h"
#include "services/backend/RefusedRequest.h"
#include "tests/persistence/SavedGame.h"
#include "tests/services/backend/TestBackend.h"

#include <csignal>

namespace fs = std::filesystem;

namespace {

class PublishedContents : public OnEachDatabase {
protected:
    PublishedContents() { setenv("KORVANE_SERVER", server->address.c_str(), 1); }

    /// Publishes the shipped contents as the operator does, with this mark in a text, an event and a price.
    void Publish(const std::string& mark) {
        const fs::path program = BuiltInContent::PackedFolder().parent_path(), folder = database.folder / mark;
        fs::create_directory(folder);
        for (const char* source : {"content", "expanded"})
            fs::copy(program / source / "bundles", folder / source, fs::copy_options::recursive);
        const auto edit = [&](const char* file, const std::string& old, const std::string& text) {
            const std::string content = engine::ReadFile(folder / "expanded" / file).bytes;
            ASSERT_NE(content.find(old), content.npos);
            engine::WriteFile(folder / "expanded" / file, engine::text::Replace(content, old, text));
        };
        edit("localization/strings-EN.xml", R"(text="Yes")", "text=\"Yes " + mark + '"');
        edit("specialevent/SpecialEventsData.json", R"("uniqueID":"mirror")", "\"uniqueID\":\"mirror " + mark + '"');
        edit("data/IapData.json", R"("price":0.99)", "\"price\":" + mark + ".49");
        const std::string pack =
            fmt::format("'{0}/packer' '{1}/packed' '{1}/content' '{1}/expanded'", program.string(), folder.string());
        ASSERT_EQ(std::system(pack.c_str()), 0);
        services::backend::Operator(database.Open()).PublishContents(folder / "packed");
    }
    /// Replaces a published bundle, or deletes it if `bytes` is empty.
    void Damage(const std::string& bundle, const std::string& bytes) {
        services::backend::Store store(database.Open());
        store.Transaction({"settings"}, [&] {
            if (bytes.empty()) store.RemoveFile("contents/" + bundle);
            else store.PutFile("contents/" + bundle, {.bytes = bytes, .facts = "{}"});
        });
    }

    /// Starts the player's game, and checks which contents it has.
    static void ExpectAtNextStart(SavedGame& player, const std::string& text, const std::string& event,
                                  const std::string& price) {
        player.PlayFromFirstFrame([&](GameDriver& game) {
            game.StartGame();
            EXPECT_EQ(LocalizationManager::GetTextWithTag("txtYes"), text);
            EXPECT_EQ(std::ranges::count(SpecialEventsDataHandler::AllEvents(), event, &SpecialEventInfo::uniqueID), 1);
            EXPECT_EQ(Purchaser::GetPrice("gems.1"), price);
        });
    }

    std::unique_ptr<RunningServer> server = database.StartServer();
};
ON_BOTH_DATABASES(PublishedContents);

} // namespace

TEST_P(PublishedContents, ReachPlayersWholeOrNotAtAll) {
    SavedGame anna, ben;
    Publish("1");
    Damage("cassettedata", ""); // this bundle hasn't changed, so no game may request it
    ExpectAtNextStart(anna, "Yes 1", "mirror 1", "$1.49");

    Publish("2");
    engine::WriteFile(database.folder / "2/packed/bundles/large", std::string(5 << 20, 'x'));
    EXPECT_THROW(services::backend::Operator(database.Open()).PublishContents(database.folder / "2/packed"),
                 services::backend::RefusedRequest);
    Damage("specialevent", "cut off");
    ExpectAtNextStart(anna, "Yes 1", "mirror 1", "$1.49");
    ExpectAtNextStart(ben, "Yes", "mirror", "$0.99");

    for (const int trouble : {SIGSTOP, SIGKILL}) {
        server->Signal(trouble);
        ExpectAtNextStart(anna, "Yes 1", "mirror 1", "$1.49");
    }
    server = database.StartServer();
    setenv("KORVANE_SERVER", server->address.c_str(), 1);
    Publish("3");
    services::backend::Operator(database.Open()).Publish(R"({"DailyChestUnlocks": 9})");
    ExpectAtNextStart(anna, "Yes 3", "mirror 3", "$3.49");
    services::backend::Operator(database.Open()).Publish(R"({"RemoteAssetBundles": ""})");
    ExpectAtNextStart(anna, "Yes", "mirror", "$0.99");
}
