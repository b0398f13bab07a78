#pragma once

#include "engine/core/DateTime.h"

#include <functional>
#include <string>

/// A plain box above everything, for what stops the game or can't wait. It works in every scene and before any content
/// is loaded. When another one is open, it waits for its turn.
///
/// Where it localizes, its texts are tags. If one of them is missing, all are shown as they were given.
class NativeDialog {
public:
    using Action = std::function<void()>;
    using Picked = std::function<void(engine::DateTime)>;
    using Text = const std::string&;

    static void OpenDialog(Text title, Text message, Text button, Action action = {},
                           bool overrideLocalization = false);
    /// A cancelable one can be closed without an answer.
    static void OpenDialog(Text title, Text message, Text yes, Text no, Action onYes, Action onNo = {},
                           bool cancelable = false, bool overrideLocalization = false);
    /// Always localizes.
    static void OpenDialog(Text title, Text message, Text accept, Text neutral, Text decline, Action onAccept,
                           Action onNeutral, Action onDecline);

    // These always localize, and put a value into the place {0} of the title and of the message.
    static void OpenDialogFormatted(Text title, Text titleFmt, Text message, Text messageFmt, Text button,
                                    Action action = {});
    static void OpenDialogFormatted(Text title, Text titleFmt, Text message, Text messageFmt, Text yes, Text no,
                                    Action onYes, Action onNo = {}, bool cancelable = false);
    static void OpenDialogFormatted(Text title, Text titleFmt, Text message, Text messageFmt, Text accept, Text neutral,
                                    Text decline, Action onAccept, Action onNeutral, Action onDecline);

    /// One with texts of its own. `onClose` hears of every way in which it closes.
    static void Open(NativeDialog dialog);

    /// Throws when there is no such day.
    static void OpenDatePicker(int year, int month, int day, Picked onChange, Picked onClose);
    /// Begins at what the clock on the wall says.
    static void OpenTimePicker(Picked onChange, Picked onClose);

    /// The one that the player sees, or none.
    static const NativeDialog* Current();
    /// The buttons, and the back key of a cancelable one or a mere notice. Each closes the box first.
    static void PressYes();
    static void PressNeutral();
    static void PressNo();
    static void Cancel();
    /// Turns a wheel of a picker: year, month and day, or hour and minute.
    static void Turn(int wheel, int steps);

    enum class Kind { Message, DatePicker, TimePicker };
    Kind kind = Kind::Message;
    std::string title, message, yes, neutral, no; ///< A button without a text isn't there.
    Action onYes, onNeutral, onNo;
    bool cancelable = false;
    engine::DateTime picked;
    Picked onChange, onClose;
    int number = 0; ///< Counts the dialogs, so that two that say the same are still two.
};
