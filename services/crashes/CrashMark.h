#pragma once

#include <string>

/// A process that crashes can't report it. It leaves a mark in the player's folder and dies; the next run reports.
namespace services::CrashMark {

/// From now on fatal signals and uncaught exceptions leave the mark.
void Watch();
/// Hands the last run's mark to `CrashReports`, once. False when there was none.
bool ReportLastRun();

/// The last crash of which the operator wasn't told, as an alert can carry it: one line, without the folders of this
/// machine. Empty when he knows of all.
std::string UnreportedCrash();
void MarkReported();

} // namespace services::CrashMark
