#pragma once

#include <functional>
#include <string>

/// A plain box above everything, for what stops the game or can't wait. It works in every scene and before any content
/// is loaded. When another one is open, it waits for its turn.
class NativeDialog {
public:
    using Action = std::function<void()>;

    static void OpenDialog(std::string title, std::string message, std::string button, Action action = {});
    /// A cancelable one can be closed without an answer.
    static void OpenDialog(std::string title, std::string message, std::string yes, std::string no, Action onYes,
                           Action onNo = {}, bool cancelable = false);

    /// The one that the player sees, or none.
    static const NativeDialog* Current();
    /// The buttons, and the back key of a cancelable one. Each closes the box first.
    static void PressYes();
    static void PressNo();
    static void Cancel();

    std::string title, message, yes, no; ///< Without a second button `no` is empty.
    Action onYes, onNo;
    bool cancelable = false;
    int number = 0; ///< Counts the dialogs, so that two that say the same are still two.
};
