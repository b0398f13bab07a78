#include "game/ui/popups/NativeDialog.h"

#include <deque>

namespace {

std::deque<NativeDialog> open;

void Close(NativeDialog::Action NativeDialog::*chosen) {
    if (open.empty()) return;
    const NativeDialog::Action action = open.front().*chosen;
    open.pop_front();
    if (action) action(); // it may open the next one
}

} // namespace

void NativeDialog::OpenDialog(std::string title, std::string message, std::string button, Action action) {
    OpenDialog(std::move(title), std::move(message), std::move(button), {}, std::move(action));
}

void NativeDialog::OpenDialog(std::string title, std::string message, std::string yes, std::string no, Action onYes,
                              Action onNo, bool cancelable) {
    static int opened = 0;
    open.push_back({std::move(title), std::move(message), std::move(yes), std::move(no), std::move(onYes),
                    std::move(onNo), cancelable, ++opened});
}

const NativeDialog* NativeDialog::Current() { return open.empty() ? nullptr : &open.front(); }
void NativeDialog::PressYes() { Close(&NativeDialog::onYes); }
void NativeDialog::PressNo() {
    if (!open.empty() && !open.front().no.empty()) Close(&NativeDialog::onNo);
}
void NativeDialog::Cancel() {
    if (!open.empty() && open.front().cancelable) open.pop_front();
}
