/*
 * Converts recordings between text and Cassette objects, and measures how heavy a recorded board
 * gets. Read() checks the metadata and the size, then hands each line to ReadLine(), which fills a
 * named section or adds a record. A broken rule ends in an exception from Require(), so a
 * half-read cassette is never returned. GenerateRecordingContent() writes the records first and
 * then three sections that ReadLine() understands.
 */
#include "game/opponents/recordings/Cassette.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/opponents/recordings/RecordedAction.h"

#include <fmt/format.h>

namespace {

using engine::text::Split;
using Recorded::WholeNumber;

constexpr int maxWaves = 10'000;
constexpr float longestWave = 24 * 60 * 60;
constexpr std::size_t longestLine = 100'000;

void Require(bool holds, const char* complaint) {
    if (!holds) throw std::invalid_argument(complaint);
}

std::vector<std::string_view> ItemsOf(std::string_view section) {
    const std::size_t colon = section.find(':');
    Require(colon != std::string_view::npos, "A section has no colon");
    // A section with nothing after its colon has no items; GenerateRecordingContent() writes such
    // sections for empty lists. The items are views into the line, so they last only as long as
    // its text.
    return colon + 1 < section.size() ? Split(section.substr(colon + 1), ',') : std::vector<std::string_view>();
}

int Node(std::string_view text) { return WholeNumber(text, 0, Recorded::nodeCount - 1); }

Record ReadRecord(std::string_view line) {
    const std::size_t comma = line.find(','), mark = line.find('#');
    // In "3#12.5," followed by an action, the mark is at 1 and the comma at 6, so the wave is 3
    // and the time is the four characters "12.5". A missing # gives npos, which isn't less than
    // comma, so this test covers it too. The action may contain further commas.
    Require(comma != std::string_view::npos && mark < comma, "A line has no time");
    Record record{WholeNumber(line.substr(0, mark), -1, maxWaves),
                  Recorded::Number(line.substr(mark + 1, comma - mark - 1), 0, longestWave),
                  std::string(line.substr(comma + 1))};
    Require(record.action.size() <= Cassette::longestAction, "An action is too long");
    Recorded::Parse(record.action);
    return record;
}

void ReadLine(std::string_view line, Cassette& cassette) {
    Require(line.size() <= longestLine, "A line is too long");
    Require(std::ranges::all_of(line, [](unsigned char letter) { return letter >= ' ' && letter <= '~'; }),
            "A line isn't plain text");
    // The v2 targets have to be tested before the legacy ones, whose name is a prefix of theirs.
    if (line.starts_with("Boss rolls")) {
        cassette.bossTitlesToRoll.clear();
        for (const std::string_view title : ItemsOf(line))
            if (!title.empty()) cassette.bossTitlesToRoll.emplace_back(title);
    } else if (line.starts_with("Preboss HPs")) {
        for (const std::string_view hp : ItemsOf(line))
            cassette.prebossHPs.push_back(WholeNumber(hp, 0, std::numeric_limits<int>::max()));
    } else if (line.starts_with("Boss target nodes v2")) {
        cassette.bossTargetsV2.clear();
        // Each * starts the list of another boss, so "*,4,7,*,2" becomes {4, 7} and {2}. A node
        // before the first * is refused because back() needs a list to add to.
        for (const std::string_view item : ItemsOf(line)) {
            Require(item == "*" || !cassette.bossTargetsV2.empty(), "A target comes before the first boss");
            if (item == "*") cassette.bossTargetsV2.emplace_back();
            else cassette.bossTargetsV2.back().push_back(Node(item));
        }
    } else if (line.starts_with("Boss target nodes")) {
        engine::Log::Warning("Loading a legacy recording - This recording was built in versions <= 11.0 and has a race "
                             "condition issue where the recording deletes towers itself before this is called and the "
                             "boss chooses to attack");
        for (const std::string_view node : ItemsOf(line)) cassette.legacyBossTargets.push_back(Node(node));
    } else {
        Require(cassette.records.size() < Cassette::maxRecords, "The recording has too many lines");
        cassette.records.push_back(ReadRecord(line));
    }
}

} // namespace

std::string Record::ToTxt() const { return fmt::format("{}#{},{}", wave, timeSinceWaveStart, action); }

std::string Cassette::GenerateRecordingContent() const {
    std::string text;
    for (const Record& record : records) text += record.ToTxt() + '\n';
    std::vector<std::string> targets;
    for (const std::vector<int>& round : bossTargetsV2) {
        targets.emplace_back("*");
        for (const int node : round) targets.push_back(std::to_string(node));
    }
    // The boss titles come from metadata.Bosses, not from bossTitlesToRoll.
    return text + fmt::format("Boss rolls:{}\nBoss target nodes v2:{}\nPreboss HPs:{}\n",
                              fmt::join(metadata.Bosses, ","), fmt::join(targets, ","), fmt::join(prebossHPs, ","));
}

double Cassette::HeaviestBoard() const {
    struct Place {
        int towers = 0; ///< Briefly two, because the new tower is built before the old one is deleted.
        double weight = 0;
    };
    std::array<Place, Recorded::nodeCount> board;
    double heaviest = 0;
    for (const Record& record : records) {
        const Recorded::Action action = Recorded::Parse(record.action);
        if (const auto* build = std::get_if<Recorded::Build>(&action)) {
            Place& place = board.at(build->node);
            ++place.towers;
            // A tower weighs 2 to the power of its level, so two of level 3 weigh as much as one
            // of level 4: 8 + 8 = 16. On an occupied place the new weight replaces the old one,
            // and the delete that follows only lowers towers from 2 to 1, which keeps the new
            // weight.
            place.weight = std::ldexp(1.0, build->level);
            double weight = 0;
            for (const Place& each : board) weight += each.weight;
            heaviest = std::max(heaviest, weight);
        } else if (const auto* removal = std::get_if<Recorded::Delete>(&action)) {
            Place& place = board.at(removal->node);
            place.towers = std::max(place.towers - 1, 0);
            if (place.towers == 0) place.weight = 0;
        }
    }
    return heaviest;
}

Cassette Cassette::Read(CassetteMetadata metadata, std::string_view text) {
    metadata.Check();
    Require(text.size() <= largestText, "The recording is too large");
    Cassette cassette{std::move(metadata)};
    for (std::string_view line : Split(text, '\n')) {
        // ReadLine() refuses control characters, so the \r of a Windows line ending has to go
        // first.
        if (line.ends_with('\r')) line.remove_suffix(1);
        if (!line.empty()) ReadLine(line, cassette);
    }

    const std::vector<Record>& records = cassette.records;
    Require(!records.empty(), "The recording has no actions");
    // The count is 1 for the first record and grows while neighbours share a time: three in a row
    // give 2, then 3. A different time sets it back to 1.
    for (std::size_t i = 1, atOnce = 1; i < records.size(); ++i) {
        atOnce = records[i].IsAtTimeOf(records[i - 1]) ? atOnce + 1 : 1;
        Require(atOnce <= maxRecordsAtOnce, "There are too many actions at the same time");
    }
    return cassette;
}
