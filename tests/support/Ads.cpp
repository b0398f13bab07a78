/*
 * Steers rewarded ads by playing frames until the game reports the state that a test needs, and
 * throws if that takes too long.
 */
#include "tests/support/Ads.h"

#include "game/ads/screens/AdOffer.h"
#include "services/ads/AdMediation.h"
#include "tests/support/GameDriver.h"

void Ads::WaitUntilReady(GameDriver& game) { game.WaitUntil(&AdOffer::IsReady, 15, "a rewarded ad"); }

void Ads::MakeInstant(GameDriver& game) {
    services::AdMediation::Instance().market.instant = true;
    WaitUntilReady(game);
    game.PlayFrames(); // lets the buttons that wait for an ad appear
}

void Ads::Watch(GameDriver& game) {
    // Without this check, a tap that failed to start an ad would go unnoticed, as the wait below
    // would end at once.
    if (!AdOffer::IsPlaying()) throw std::runtime_error("No ad is playing");
    game.WaitUntil([] { return !AdOffer::IsPlaying(); }, 20, "the end of the ad");
    game.PlayFrames(2); // lets the next ad load
}

void Ads::Leave(GameDriver& game) {
    if (!AdOffer::IsPlaying()) throw std::runtime_error("No ad is playing");
    game.PressKey(engine::Key::Escape);
    game.PlayFrames(3);
}
