/*
 * Fills a popup that explains tracking and, when OK is pressed, asks the attribution service for
 * permission. OnStart takes the default texts for the chosen style, lets custom texts replace
 * them, and applies colors and picture once, so later changes to the fields don't show. The answer
 * to the request is just logged.
 */
#include "game/liveops/consent/screens/DataTrackingPopup.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "services/attribution/Attribution.h"

static const engine::Registered<DataTrackingPopup> registeredDataTrackingPopup;

void DataTrackingPopup::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("style", style)("textAccentColor", textAccentColor)("colorButtons", colorButtons);
    f("GameRelevantImageSet", GameRelevantImageSet)("GameRelevantGraphic", GameRelevantGraphic);
    f("customTitleText", customTitleText)("customBodyText", customBodyText)("customBodyTextB", customBodyTextB);
    f("customButtonText", customButtonText)("titleText", titleText)("bodyText", bodyText)("bodyTextB", bodyTextB);
    f("buttonText", buttonText)("learnMoreButtonGraphic", learnMoreButtonGraphic)("OKButtonGraphic", OKButtonGraphic);
    f.Method("OkPressed", this, &DataTrackingPopup::OkPressed);
}

DataTrackingPopup::Texts DataTrackingPopup::TextsOfStyle() const {
    // Keeps the first seven characters of the color's text, the length of a # and six hex digits,
    // so that whatever follows them stays out of the tag.
    const auto accent = [rgb = textAccentColor.ToText().substr(0, 7)](const char* text) {
        return fmt::format("<color={}>{}</color>", rgb, text);
    };
    switch (style) {
    case Style::Question:
        return {accent("Your Data"), "Do you want ads tailored to your specific needs and interests?",
                "If the answer is YES, select " + accent("Allow Tracking") +
                    " when prompted and your ad experience will be personalized to you."};
    case Style::Statistic:
        // Leaves bodyB empty, as the default style does; OnStart hides that label for both.
        return {accent("Your Data"), "Over " + accent("86%") + " of all app users have opted in for tracking."};
    default:
        return {accent("Thank You For Downloading Korvane"),
                accent("Allow Access") + " to gain a personalized user experience."};
    }
}

void DataTrackingPopup::OnStart() {
    const Texts texts = TextsOfStyle();
    titleText->SetText(customTitleText.empty() ? texts.title : customTitleText);
    bodyText->SetText(customBodyText.empty() ? texts.body : customBodyText);
    // Depends on customBodyText, not on customBodyTextB, so a custom body is never followed by the
    // default second text. With a custom body alone, this label becomes empty.
    bodyTextB->SetText(customBodyText.empty() ? texts.bodyB : customBodyTextB);
    bodyTextB->object->SetActive(style == Style::Question);
    // Without a custom text, the button keeps the one it already has.
    if (!customButtonText.empty()) buttonText->SetText(customButtonText);
    if (colorButtons) learnMoreButtonGraphic->color = OKButtonGraphic->color = textAccentColor;
    if (GameRelevantImageSet.IsEmpty()) engine::Log::Error("Tracking IMAGE MISSING");
    GameRelevantGraphic->SetPicture(GameRelevantImageSet);
}

void DataTrackingPopup::OkPressed() {
    services::Attribution::Instance().RequestTrackingAuthorization([](const services::Answer<int>& status) {
        constexpr const char* meanings[] = {"The user hasn't responded to the access prompt yet.",
                                            "Access to app-related data is blocked at the device level.",
                                            "The user has denied access to app-related data for device measurement.",
                                            "The user has approved access to app-related data for device measurement."};
        // Without a valid answer nothing is logged. The range check keeps the index inside the
        // four entries: 3 logs the approval, while -1 and 4 are skipped.
        if (status && *status.value >= 0 && *status.value < std::ssize(meanings))
            engine::Log::Info("{}", meanings[*status.value]);
    });
}
