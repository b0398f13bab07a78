#include "engine/scene/Layout.h"
#include "game/battle/match/MatchReports.h"
#include "game/battle/match/history/MatchHistoryFile.h"
#include "game/battle/match/history/screens/DisplayedMatch.h"

/// The window with the player's last matches.
class MatchHistory : public engine::Component {
public:
    static constexpr std::size_t DISPLAYED_MATCHES = 50;
    static constexpr std::size_t rowsAtOnce = 4; ///< Enough to fill the window. The other rows follow, one per frame.

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("noMatches", noMatches)("rows", rows)("rowPrefab", rowPrefab);
    }

    void OnStart() override {
        std::vector<MatchData> records = MatchHistoryFile::ReadNewest(DISPLAYED_MATCHES);
        noMatches->SetActive(records.empty());
        StartRoutine(List(std::move(records)));
        Report::MatchHistoryOpened();
    }

private:
    engine::Routine List(std::vector<MatchData> records) {
        for (std::size_t i = 0; i < records.size(); ++i) {
            if (i >= rowsAtOnce) co_await engine::NextFrame();
            engine::SceneObject& row = *engine::Instantiate(*rowPrefab, rows.Get());
            row.name = "Match" + std::to_string(i);
            row.GetComponent<DisplayedMatch>()->PopulateData(records[i]);
        }
    }

    engine::Ref<engine::SceneObject> noMatches, rows;
    engine::TemplateName rowPrefab;
};

static const engine::Registered<MatchHistory> registeredMatchHistory;
