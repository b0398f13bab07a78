/*
 * Sends a tutorial's progress as one kind of analytics event, with the step or the skip in its
 * type fields.
 */
#include "game/tutorial/lessons/TutorialReports.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/persistence/record/UserData.h"

static void SendTutorialStat(const std::string& type, const std::string& detail) {
    PlayerStat stat;
    stat.counter = "tutorial";
    stat.type = type;
    stat.type2 = detail;
    // The arena travels in the price field, which keeps its default without user data.
    if (UserData::Available()) stat.price = static_cast<float>(UserData::Instance()->Arena());
    stat.SendEvent(StatConsts::tutorialComplete);
}

void Report::TutorialStepReached(const std::string& step) { SendTutorialStat(step, {}); }
void Report::TutorialSkipped(const std::string& where) { SendTutorialStat("tutorial_skipped", where); }
