/*
 * Asks the controller at each call, so the fallback follows its current date.
 */
#include "game/challenge/CalendarGameDate.h"

#include "game/challenge/DailyChallengeController.h"

ChallengeDate CalendarGameDate::Get() {
    return chosen ? *chosen : DailyChallengeController::Instance().GetCurrentDailyChallengeDate();
}
