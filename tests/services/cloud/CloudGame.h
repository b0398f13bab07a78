#pragma once

#include "services/Service.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

/// Calls a service, plays until it has answered, and returns the answer.
template <class T>
services::Answer<T> AnswerTo(GameDriver& game, const std::function<void(services::Callback<T>)>& ask) {
    const auto answer = std::make_shared<std::optional<services::Answer<T>>>();
    ask([answer](const services::Answer<T>& given) { *answer = given; });
    EXPECT_FALSE(answer->has_value()) << "answers come in a later frame";
    game.WaitUntil([&] { return answer->has_value(); }, 60, "the answer");
    return **answer;
}

template <class T> services::Failure FailureOf(const services::Answer<T>& answer) {
    return answer ? services::Failure::None : answer.failure;
}
