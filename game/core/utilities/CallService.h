#pragma once

#include "game/core/utilities/WaitAtMost.h"

#include <tuple>

namespace detail {
template <class T> T AnswerTypeOf(const services::Callback<T>&);
template <class... Parameters>
using AnswerOf =
    decltype(AnswerTypeOf(std::declval<std::tuple_element_t<sizeof...(Parameters) - 1, std::tuple<Parameters...>>>()));
} // namespace detail

/// The standard way to call a service: a routine waits for the answer, and continues with it. If no answer comes within
/// `seconds` of real time, the call has failed.
///
///     const auto file = co_await CallService(10, &services::ContentHost::Get, address);
///     if (!file) Log::Warning("The download failed: {}", file.error);
///
/// The routine's component owns the call, so an answer never reaches a window that has closed. If something must be
/// paid out whatever is on the screen, make the call from a rule: a `Singleton`, or `NbGameManager::RunCoroutine`.
template <class Service, class... Parameters, class... Arguments>
auto CallService(float seconds, void (Service::*method)(Parameters...), Arguments&&... arguments) {
    using T = detail::AnswerOf<Parameters...>;
    return WaitAtMost(seconds, services::Ask<T>([&](services::Callback<T> done) {
                          (Service::Instance().*method)(std::forward<Arguments>(arguments)..., std::move(done));
                      }));
}
