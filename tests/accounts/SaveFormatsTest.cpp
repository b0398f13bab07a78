/*
 * Checks that saves in older formats, exported saves and the account's encoding of JSON can be
 * read back without loss, and that damaged or forged input is refused. The older saves are built
 * byte by byte, put where the game looks for them and loaded by a real start. The encoding is
 * tested on pairs of plain and encoded text, in both directions.
 */
#include "engine/platform/Files.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/FileCipher.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/files/SaveProblems.h"
#include "game/persistence/legacy/Legacy.h"
#include "game/persistence/legacy/ObjectStream.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/fields/FriendFields.h"
#include "game/persistence/record/fields/TrophyFields.h"
#include "game/persistence/transfer/RTDBUtils.h"
#include "game/persistence/transfer/SaveGrabber.h"
#include "tests/accounts/AccountGame.h"
#include "tests/support/RepeatCount.h"

#include <random>

namespace {

/// Builds the bytes of an object stream, a format of older saves.
struct StreamBytes {
    std::string bytes;
    StreamBytes& Bytes(std::initializer_list<int> each) {
        for (const int byte : each) bytes += static_cast<char>(byte);
        return *this;
    }
    StreamBytes& Ints(std::initializer_list<std::int32_t> each) {
        // Appends the numbers as they lie in memory, so the stream has the byte order of the
        // machine that runs the test.
        for (const std::int32_t number : each) bytes.append(reinterpret_cast<const char*>(&number), sizeof(number));
        return *this;
    }
    StreamBytes& Texts(std::initializer_list<std::string_view> each) {
        // The length takes a single byte, so texts must be short. The longest here, the list's
        // type name, has 50 bytes.
        for (const std::string_view text : each) Bytes({static_cast<int>(text.size())}).bytes += text;
        return *this;
    }
};

/// Returns a record with a string, a number, an array by reference, a list with spare capacity and an unknown field.
std::string OlderRecord() {
    constexpr std::string_view list = "System.Collections.Generic.List`1[[System.String]]";
    StreamBytes stream;
    stream.Bytes({0}).Ints({1, -1, 1, 0}).Bytes({12}).Ints({2}).Texts({"Assembly-CSharp"});
    stream.Bytes({5}).Ints({1}).Texts({"UserDataInfo"}).Ints({5});
    stream.Texts({"nickname", "freemiumCurrency", "arenaTrophies", "friendPhotonIDs", "forgotten"});
    stream.Bytes({1, 0, 7, 3, 2}).Bytes({8, 8}).Texts({list}).Ints({2});
    // The 4 and 5 refer to the array and the list, which follow later under these ids. The list
    // refers to 6 in the same way, so ids and references must be changed together.
    stream.Bytes({6}).Ints({3}).Texts({"Oldtimer"}).Ints({1234}).Bytes({9}).Ints({4}).Bytes({9}).Ints({5}).Bytes({10});
    stream.Bytes({15}).Ints({4, TrophyFields::arenaSlots}).Bytes({8});
    for (int arena = 0; arena < static_cast<int>(TrophyFields::arenaSlots); ++arena) stream.Ints({arena == 0 ? 42 : 0});
    stream.Bytes({4}).Ints({5}).Texts({list}).Ints({2}).Texts({"_items", "_size"}).Bytes({6, 0, 8, 9}).Ints({6, 1});
    // The list has four slots but a size of 1. Its reader must go by the size to get just "ben",
    // without three empty entries.
    stream.Bytes({17}).Ints({6, 4}).Bytes({6}).Ints({7}).Texts({"ben"}).Bytes({13, 3});
    return stream.Bytes({11}).bytes;
}

void ExpectOldtimer(GameDriver&) {
    EXPECT_EQ(Player().Nickname(), "Oldtimer");
    EXPECT_EQ(Player().FreemiumCurrency(), 1234);
    EXPECT_EQ(Player().TotalTrophies(), 42);
    EXPECT_EQ(Player().userDataInfo.friends.friendPhotonIDs, std::vector<std::string>{"ben"});
    EXPECT_EQ(FileLoad::LoadString(FileType::Deals), R"({"old":1})");
}

} // namespace

TEST(OlderSaves, BothFormatsAreConverted) {
    // The early pass writes plain files to the old path. The other one encrypts them at today's
    // path, with the deals wrapped in an object stream.
    for (const bool isEarly : {true, false}) {
        SavedGame saved;
        saved.PlayFromFirstFrame([&](GameDriver& game) {
            const std::string deals = R"({"old":1})";
            for (const auto& [file, early, later] : {std::tuple(FileType::Save, OlderRecord(), OlderRecord()),
                                                     std::tuple(FileType::Deals, deals, ObjectStream::Write(deals))}) {
                if (isEarly) engine::WriteFile(Legacy::GetEarly2021FilePath(file), early);
                else engine::WriteFile(FileTypes::Path(file), FileCipher(file).Encrypt(later));
            }
            SavedGame::LoadSaves(game);
            ExpectOldtimer(game);
        });
        // A second start shows that the conversion was saved: the files now begin as JSON, the
        // early ones are gone and the values are the same.
        saved.Play([](GameDriver& game) {
            for (const FileType file : {FileType::Save, FileType::Deals}) {
                EXPECT_EQ(FileCipher(file).Decrypt(engine::ReadFile(FileTypes::Path(file)).bytes).front(), '{');
                EXPECT_FALSE(exists(Legacy::GetEarly2021FilePath(file)));
            }
            ExpectOldtimer(game);
        });
    }
}

TEST(OlderSaves, DamagedFileIsKept) {
    GameDriver game;
    const auto early = Legacy::GetEarly2021FilePath(FileType::Save);
    // 150 bytes end within the list's type name, before the value of any field, so nothing can be
    // recovered.
    engine::WriteFile(early, OlderRecord().substr(0, 150));
    EXPECT_EQ(FileLoad::LoadString(FileType::Save), std::nullopt);
    EXPECT_TRUE(exists(early));
    EXPECT_TRUE(SaveProblems::Has(SaveProblem::Kind::Lost));
}

TEST(SaveExport, ContainsProgressButNoSecret) {
    GameDriver game;
    MenuPlayer anna(game);
    anna.SignIn("Create");
    Player().SetFreemiumCurrency(999);
    NbPrefs::SetInt("mark", 5);
    const std::string secret = Player().RealtimeSecret();
    const auto older = SaveGrabber::GenerateTempExport();
    game.Wait(1);
    const std::string bytes = engine::ReadFile(SaveGrabber::GenerateTempExport().pathOrError).bytes;
    // Creating the second export must have removed the first.
    EXPECT_FALSE(std::filesystem::exists(older.pathOrError));
    // Scramble undoes itself: the same call makes the export readable here and turns the forged
    // text back into an export below.
    EXPECT_EQ(SaveGrabber::Scramble(bytes).find("tokens"), std::string::npos);

    const SavedProgress exported = SaveGrabber::LoadSaveDataDat(bytes);
    EXPECT_EQ(exported.files.at(FileType::Save).find(secret), std::string::npos);
    // Moves away from the exported values, so that 999 and 5 can only come from Adopt.
    Player().SetFreemiumCurrency(1);
    NbPrefs::SetInt("mark", 6);
    exported.Adopt();
    EXPECT_EQ(Player().FreemiumCurrency(), 999);
    EXPECT_EQ(NbPrefs::GetInt("mark"), 5);

    for (const char* token : {"$pdata$;..;x", "/etc/x", "$pdata$;cloud;tokens.json"}) {
        auto forged = nlohmann::json::parse(SaveGrabber::Scramble(bytes));
        // The content is copied from a valid entry, which leaves the name as the only reason to
        // refuse it.
        forged["filesData"][token] = forged["filesData"]["$pdata$;PrefData"];
        EXPECT_ANY_THROW(SaveGrabber::LoadSaveDataDat(SaveGrabber::Scramble(forged.dump()))) << token;
    }
    EXPECT_ANY_THROW(SaveGrabber::LoadSaveDataFromRTDBExport(R"({"Save": {"nickname": "A"}, "../x": {"a": 1}})"));
    EXPECT_EQ(SaveGrabber::LoadSaveDataFromRTDBExport(R"({"Save": {"nickname": "A"}, "PrefData": {"a": "_1.5"}})")
                  .saveFiles->at("PrefData"),
              R"({"a":1.5})");
}

TEST(OlderSaves, DamagedFilesCauseNoCrash) {
    GameDriver game;
    game.TolerateErrors();
    SavedGame::LoadSaves(game);
    Player().SetFreemiumCurrency(5);
    // Writes the pending progress out before the samples are taken from it.
    PendingSaves::Finish();
    const std::string samples[] = {OlderRecord(), ObjectStream::Write("{}"), SaveGrabber::GetSaveDataJson()};
    std::mt19937 chance(1);
    const int trials = RepeatCount("KORVANE_DAMAGED_FILES", 3000);
    int refused = 0;
    for (int trial = 0; trial < trials; ++trial) {
        std::string bytes = samples[trial % 3];
        // Overwrites one to four bytes, as `blow` starts between 0 and 3 and the loop includes 0.
        // One sample in eight is also cut short, possibly to nothing.
        for (int blow = chance() % 4; blow >= 0; --blow) bytes[chance() % bytes.size()] = static_cast<char>(chance());
        if (chance() % 8 == 0) bytes.resize(chance() % bytes.size());
        try {
            if (trial % 3 == 2) SaveGrabber::LoadSaveDataDat(bytes);
            else Legacy::JsonOfStream(trial % 3 == 0 ? FileType::Save : FileType::Deals, bytes);
        } catch (const std::exception&) {
            ++refused;
        }
    }
    // Some damage goes unnoticed, for instance within a text, but more than half must be refused:
    // over 1500 of 3000.
    EXPECT_GT(refused, trials / 2);
}

TEST(CloudEncoding, RoundTripsJson) {
    // Names have special characters replaced by their codes, such as 46 for a dot. Empty lists and
    // objects get placeholders, since Firebase doesn't store them. 63900000000000001 becomes text
    // because a double can't hold it exactly, while 639000000000000000 fits. Texts that already
    // look encoded get one more underscore, so "_1.5" becomes "__1.5", but "_1a" is no number and
    // stays.
    const std::pair<std::string, std::string> cases[] = {
        {R"({"a.b":1.5,"":7})", R"({"a%(46)%b":"_1.5","thisKeyWasReplacedBecauseItWasEmpty":7})"},
        {R"({"k":[{},[7],[]],"v":"a.$"})", R"({"k":["_{}_",[7],"_[]_"],"v":"a.$"})"},
        {R"({"a":[1.5],"b":[1.5,2.5],"c":-1.5})", R"({"a":["_1.5"],"b":[1.5,2.5],"c":-1.5})"},
        {R"({"t":63900000000000001,"r":639000000000000000})", R"({"t":"_63900000000000001","r":639000000000000000})"},
        {R"({"%(46)%":"_1.5","x":"_[]_","y":"_1a"})", R"({"%(37)%(46)%":"__1.5","x":"__[]_","y":"_1a"})"},
        {R"({"12":1,"_12":2})", R"({"12":1,"%(95)%12":2})"}};
    for (const auto& [plain, encoded] : cases) {
        EXPECT_EQ(RTDBUtils::SanitizeJson(plain).json, encoded);
        // The ordered type keeps the names in their sequence, without which the texts couldn't be
        // compared directly.
        EXPECT_EQ(RTDBUtils::DictionaryToJson(nlohmann::ordered_json::parse(encoded)), plain);
    }
    EXPECT_EQ(RTDBUtils::DictionaryToJson({{"_12", "_1.5"}}), R"({"12":1.5})") << "the name was written as a number";

    // Names without quotes are accepted. The "3:" inside the text must not be taken for one.
    const std::string bare = R"({12: {"a:b": "x, 3: 4", 7 :[1, 2]}, 1.5: true})";
    const RTDBUtils::Sanitized sent = RTDBUtils::SanitizeJson(bare);
    EXPECT_EQ(sent.json, R"({"_12":{"a:b":"x, 3: 4","_7":[1,2]},"1%(46)%5":true})");
    EXPECT_EQ(sent.replacedKeys, (std::vector<std::string>{"12", "7", "1.5"}));
    EXPECT_EQ(RTDBUtils::DictionaryToJson(nlohmann::ordered_json::parse(sent.json)),
              RTDBUtils::JsonToRawDictionary(bare).dump());
    EXPECT_ANY_THROW(RTDBUtils::SanitizeJson("{12: "));
}
