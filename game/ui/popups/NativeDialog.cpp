#include "game/ui/popups/NativeDialog.h"

#include "engine/core/Log.h"
#include "game/core/NbGameManager.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/core/texts/StartText.h"
#include "game/ui/framework/NbModal.h"

#include <chrono>
#include <deque>
#include <fmt/format.h>

namespace {

std::deque<NativeDialog> openDialogs;

void QueueDialog(NativeDialog dialog) {
    static int opened = 0;
    dialog.number = ++opened;
    openDialogs.push_back(std::move(dialog));
}

void CloseDialog(NativeDialog::Action NativeDialog::*chosen) {
    const NativeDialog dialog = std::move(openDialogs.front());
    openDialogs.pop_front();
    NbModal::NoteUncovering(); // a quick second tap must press nothing beneath the dialog
    if (chosen != nullptr && dialog.*chosen) (dialog.*chosen)(); // may open the next dialog
    if (dialog.onClose) dialog.onClose(dialog.picked);
}

NativeDialog Localized(NativeDialog given, const std::vector<std::string>& titleValues = {},
                       const std::vector<std::string>& messageValues = {}) {
    NativeDialog dialog = given;
    std::vector<std::string> tags;
    bool hasAll = true;
    try {
        for (std::string* text : {&dialog.title, &dialog.message, &dialog.yes, &dialog.neutral, &dialog.no}) {
            if (text->empty()) continue;
            tags.push_back(*text);
            *text = LocalizationManager::GetTextWithTag(*text);
            hasAll &= !text->empty();
        }
    } catch (const std::exception&) { // the texts can't be read, which may be what the dialog is about
        return given;
    }
    if (!hasAll) {
        engine::Log::Error(
            "Localization Error: Did not find one of the following tags when trying to create a native popup:\n{}",
            fmt::join(tags, "\t"));
        return given;
    }
    dialog.title = LocalizationManager::Format(dialog.title, titleValues);
    dialog.message = LocalizationManager::Format(dialog.message, messageValues);
    return dialog;
}

void OpenPicker(NativeDialog::Kind kind, engine::DateTime start, NativeDialog::Picked onChange,
                NativeDialog::Picked onClose) {
    QueueDialog({.kind = kind,
                 .yes = StartText("txtOK", "OK"),
                 .cancelable = true,
                 .picked = start,
                 .onChange = std::move(onChange),
                 .onClose = std::move(onClose)});
}

int Around(int value, int count) { return (value % count + count) % count; }

/// The month and the day start over after their last value, without moving the wheel beside them. If the new month
/// lacks the chosen day, its last day is used.
engine::DateTime TurnedDate(engine::DateTime date, int wheel, int steps) {
    using namespace std::chrono;
    const int newYear = std::clamp(date.Year() + (wheel == 0 ? steps : 0), 1900, 9999);
    const int newMonth = Around(date.Month() - 1 + (wheel == 1 ? steps : 0), 12) + 1;
    const auto days = static_cast<int>(static_cast<unsigned>((year(newYear) / newMonth / last).day()));
    return engine::DateTime::Of(newYear, newMonth,
                                wheel == 2 ? Around(date.Day() - 1 + steps, days) + 1 : std::min(date.Day(), days));
}

engine::DateTime TurnedTime(engine::DateTime time, int wheel, int steps) {
    return time.Midnight()
        .AddHours(Around(time.Hour() + (wheel == 0 ? steps : 0), 24))
        .AddMinutes(Around(time.Minute() + (wheel == 1 ? steps : 0), 60));
}

} // namespace

void NativeDialog::OpenDialog(Text title, Text message, Text button, Action action, bool overrideLocalization) {
    OpenDialog(title, message, button, std::string(), std::move(action), {}, false, overrideLocalization);
}

void NativeDialog::OpenDialog(Text title, Text message, Text yes, Text no, Action onYes, Action onNo, bool cancelable,
                              bool overrideLocalization) {
    const NativeDialog dialog{.title = title,
                              .message = message,
                              .yes = yes,
                              .no = no,
                              .onYes = std::move(onYes),
                              .onNo = std::move(onNo),
                              .cancelable = cancelable};
    QueueDialog(overrideLocalization ? Localized(dialog) : dialog);
}

void NativeDialog::OpenDialog(Text title, Text message, Text accept, Text neutral, Text decline, Action onAccept,
                              Action onNeutral, Action onDecline) {
    OpenDialogFormatted(title, {}, message, {}, accept, neutral, decline, std::move(onAccept), std::move(onNeutral),
                        std::move(onDecline));
}

void NativeDialog::OpenDialogFormatted(Text title, Text titleFmt, Text message, Text messageFmt, Text button,
                                       Action action) {
    QueueDialog(Localized({.title = title, .message = message, .yes = button, .onYes = std::move(action)}, {titleFmt},
                          {messageFmt}));
}

void NativeDialog::OpenDialogFormatted(Text title, Text titleFmt, Text message, Text messageFmt, Text yes, Text no,
                                       Action onYes, Action onNo, bool cancelable) {
    QueueDialog(Localized({.title = title,
                           .message = message,
                           .yes = yes,
                           .no = no,
                           .onYes = std::move(onYes),
                           .onNo = std::move(onNo),
                           .cancelable = cancelable},
                          {titleFmt}, {messageFmt}));
}

void NativeDialog::OpenDialogFormatted(Text title, Text titleFmt, Text message, Text messageFmt, Text accept,
                                       Text neutral, Text decline, Action onAccept, Action onNeutral,
                                       Action onDecline) {
    QueueDialog(Localized({.title = title,
                           .message = message,
                           .yes = accept,
                           .neutral = neutral,
                           .no = decline,
                           .onYes = std::move(onAccept),
                           .onNeutral = std::move(onNeutral),
                           .onNo = std::move(onDecline)},
                          {titleFmt}, {messageFmt}));
}

void NativeDialog::Open(NativeDialog dialog) { QueueDialog(std::move(dialog)); }

void NativeDialog::OpenDatePicker(int year, int month, int day, Picked onChange, Picked onClose) {
    OpenPicker(Kind::DatePicker, engine::DateTime::Of(year, month, day), std::move(onChange), std::move(onClose));
}

void NativeDialog::OpenTimePicker(Picked onChange, Picked onClose) {
    OpenPicker(Kind::TimePicker, TurnedTime(NbGameManager::GetUtcNow().ToLocal(), 0, 0), std::move(onChange),
               std::move(onClose));
}

const NativeDialog* NativeDialog::Current() { return openDialogs.empty() ? nullptr : &openDialogs.front(); }

void NativeDialog::PressYes() {
    if (Current() != nullptr) CloseDialog(&NativeDialog::onYes);
}
void NativeDialog::PressNeutral() {
    if (Current() != nullptr && !Current()->neutral.empty()) CloseDialog(&NativeDialog::onNeutral);
}
void NativeDialog::PressNo() {
    if (Current() != nullptr && !Current()->no.empty()) CloseDialog(&NativeDialog::onNo);
}
void NativeDialog::Cancel() {
    const NativeDialog* dialog = Current();
    if (dialog == nullptr) return;
    const bool isMereNotice = !dialog->onYes && dialog->neutral.empty() && dialog->no.empty();
    if (dialog->cancelable || isMereNotice) CloseDialog(nullptr);
}

void NativeDialog::Turn(int wheel, int steps) {
    if (Current() == nullptr || Current()->kind == Kind::Message) return;
    NativeDialog& picker = openDialogs.front();
    picker.picked = (picker.kind == Kind::DatePicker ? TurnedDate : TurnedTime)(picker.picked, wheel, steps);
    if (const Picked tell = picker.onChange) tell(picker.picked);
}
