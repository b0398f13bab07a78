#pragma once

#include "engine/core/Event.h"
#include "game/stats/QuestType.h"

#include <bitset>
#include <string>
#include <variant>

/// Something that the player did, as the quests count it.
struct QuestAction {
    enum class Form {
        Plain,     ///< Adds to the quests that ask for nothing in particular.
        Specific,  ///< Adds to those that ask for this subject.
        Exclusive, ///< Adds to those that haven't counted this subject yet.
        Threshold, ///< Counts only if it reaches the target at once.
        Milestone  ///< Tells how far the player is.
    };
    QuestType type;
    Form form;
    int value;
    std::variant<int, std::string> subject;
};

/// Carries deeds from wherever they happen up to the quests. Features call `GameStatTracker`, not this.
class QuestActions {
public:
    inline static engine::Event<const QuestAction&> onDone;
    /// The types that a held quest asks for. Every hit of a fight is a deed, so the others end here.
    inline static std::bitset<128> wanted; // as many as an enumeration has names
    static bool IsWanted(QuestType type) { return wanted[static_cast<std::size_t>(type)]; }

    static void Plain(QuestType type, int value = 1) { Tell({type, QuestAction::Form::Plain, value}); }
    static void Specific(QuestType type, std::variant<int, std::string> subject, int value = 1) {
        Tell({type, QuestAction::Form::Specific, value, std::move(subject)});
    }
    static void Exclusive(QuestType type, std::variant<int, std::string> subject) {
        Tell({type, QuestAction::Form::Exclusive, 1, std::move(subject)});
    }
    static void Threshold(QuestType type, int value) { Tell({type, QuestAction::Form::Threshold, value}); }
    static void Milestone(QuestType type, int value) { Tell({type, QuestAction::Form::Milestone, value}); }

    // The ends of a match, which take back what had to be done within one, or without a loss.
    inline static engine::Event<> onMatchOver, onMatchLost;
    /// All deeds of the match are told.
    inline static engine::Event<> onMatchCounted;

private:
    static void Tell(const QuestAction& action) {
        if (IsWanted(action.type)) onDone(action);
    }
};
