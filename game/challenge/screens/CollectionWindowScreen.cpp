/*
 * Shows a row of monthly medals with buttons below. `CreateCollectionData` computes the medals
 * from the stored results, and `Build` replaces the panel's contents with them, so it can be
 * called repeatedly.
 */
#include "game/challenge/screens/CollectionWindowScreen.h"

#include "game/challenge/screens/CalendarRankingPanel.h"
#include "game/ui/kit/Parts.h"

static const engine::Registered<CollectionWindowScreen> registeredCollectionWindowScreen;

void CollectionWindowScreen::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("monthPref", monthPref)("buttonPref", buttonPref);
}

std::vector<CollectionWindowScreen::CollectionData>
CollectionWindowScreen::CreateCollectionData(ChallengeDate lastMonth) {
    std::vector<CollectionData> months;
    // Counts down from 5 to 0 so that the oldest month comes first: for June, the list runs from
    // January to June.
    for (int before = monthCount - 1; before >= 0; --before) {
        const ChallengeDate month = lastMonth.FirstOfMonth(-before);
        const int rank = CalendarIOManager::RankOf(CalendarIOManager::CreateTournamentData(month).earn, 1);
        months.push_back({CalendarRankingPanel::MedalOf(rank), month.Midnight().Format("%^b %Y")});
    }
    return months;
}

void CollectionWindowScreen::Build(const LocText& head, const std::vector<CollectionData>& collectionData,
                                   const std::vector<ResultButtonData>& buttonData) {
    // Checked before anything is changed, so a wrong list leaves the old contents in place.
    if (collectionData.size() != monthCount) throw std::out_of_range("range error.");
    const Parts parts(*object);
    parts.Text("Head", head);
    // The loop reads the children anew each time, so it relies on `Destroy` removing the child
    // from the list at once.
    for (const char* list : {"Months", "Buttons"})
        while (!parts[list].Children().empty()) engine::Destroy(parts[list].Children().back());
    for (const CollectionData& month : collectionData) {
        const Parts tile(*engine::Instantiate(*monthPref, &parts["Months"]));
        tile.Picture("Medal", month.medalImage);
        tile.Text("Month", LocText::Final(month.monthText));
    }
    for (const ResultButtonData& button : buttonData)
        engine::Instantiate(*buttonPref, &parts["Buttons"])->GetComponent<ResultButtonIniter>()->Show(button);
}
