#pragma once

#include "engine/core/DateTime.h"

#include <functional>
#include <string>

/// A plain dialog that appears above the menu, matches and the start-up screen. If another dialog is open, the new one
/// waits for its turn.
///
/// With `overrideLocalization`, the texts are tags to be localized. If a tag is missing, all are shown as given.
class NativeDialog {
public:
    using Action = std::function<void()>;
    using Picked = std::function<void(engine::DateTime)>;
    using Text = const std::string&;

    static void OpenDialog(Text title, Text message, Text button, Action action = {},
                           bool overrideLocalization = false);
    /// A `cancelable` dialog can be closed without an answer.
    static void OpenDialog(Text title, Text message, Text yes, Text no, Action onYes, Action onNo = {},
                           bool cancelable = false, bool overrideLocalization = false);
    /// The texts are always localized.
    static void OpenDialog(Text title, Text message, Text accept, Text neutral, Text decline, Action onAccept,
                           Action onNeutral, Action onDecline);

    // The texts of these dialogs are always localized. The placeholder {0} in the title and in the message is replaced
    // with `titleFmt` and `messageFmt`.
    static void OpenDialogFormatted(Text title, Text titleFmt, Text message, Text messageFmt, Text button,
                                    Action action = {});
    static void OpenDialogFormatted(Text title, Text titleFmt, Text message, Text messageFmt, Text yes, Text no,
                                    Action onYes, Action onNo = {}, bool cancelable = false);
    static void OpenDialogFormatted(Text title, Text titleFmt, Text message, Text messageFmt, Text accept, Text neutral,
                                    Text decline, Action onAccept, Action onNeutral, Action onDecline);

    /// Opens a dialog with any content. `onClose` is called however it is closed.
    static void Open(NativeDialog dialog);

    /// Throws an exception if there is no such date.
    static void OpenDatePicker(int year, int month, int day, Picked onChange, Picked onClose);
    /// Starts at the current local time.
    static void OpenTimePicker(Picked onChange, Picked onClose);

    /// Returns the dialog that the player sees, or nullptr.
    static const NativeDialog* Current();
    /// These press a button or, for `Cancel`, the back key. The back key only closes cancelable dialogs, and those
    /// whose single button does nothing. The dialog closes before the button's action runs.
    static void PressYes();
    static void PressNeutral();
    static void PressNo();
    static void Cancel();
    /// Turns a wheel of a picker. The wheels are year, month and day, or hour and minute.
    static void Turn(int wheel, int steps);

    enum class Kind { Message, DatePicker, TimePicker };
    Kind kind = Kind::Message;
    std::string title, message, yes, neutral, no; ///< Buttons without a text are hidden.
    Action onYes, onNeutral, onNo;
    bool cancelable = false;
    bool costs = false; ///< If on, a player who taps quickly must pause before they can press Yes.
    engine::DateTime picked;
    Picked onChange, onClose;
    int number = 0; ///< Counts the dialogs, to tell apart two with the same content.
};
