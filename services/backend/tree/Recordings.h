#pragma once

#include "services/backend/Caller.h"
#include "services/backend/tree/Draft.h"
#include "services/backend/tree/JsonText.h"

/// A recording is a row and, as a file, its text. Players hand theirs in below `cassettes_user`; from there they are
/// copied to the shelves below `cassettes`, where games look for opponents. However many an address hands in, each
/// shelf shows one of them a day.
namespace services::backend::Recordings {

constexpr const char *uploads = "cassettes_user", *shelves = "cassettes";
/// Where only players' recordings are played, both are one.
constexpr const char* uploadsAndShelves = "user_recordings";

/// A new recording of the draft takes its places, and what is too much there goes.
void Submit(Context& context, Draft& draft, const std::string& path);
/// For a new row: its shelf keeps to its bounds. Those that come with the game have only their counters there, and
/// compete among themselves.
void TrimShelf(Draft& draft, const std::string& path);
/// The text goes with the last row that names it.
void Remove(Draft& draft, const std::string& path);
/// The file with its text. Empty when the row's writer has uploaded none.
std::string TextOf(Draft& draft, const std::string& path, const Row& row);
std::string WithoutCounters(json::Text recording);

/// Games read how many uploads there are of their version.
void CountUploads(Draft& draft);

/// Of the recordings from before there were bounds, each player's newest stay.
void TidyOld(Store& store);

} // namespace services::backend::Recordings
