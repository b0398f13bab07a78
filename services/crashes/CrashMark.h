#pragma once

#include <string>

/// A process can't report its own crash. It leaves a mark in the player's folder, and the next run reports the crash.
namespace services::CrashMark {

/// Makes fatal signals and uncaught exceptions leave the mark from now on.
void Watch();
/// Reports the last run's crash to `CrashReports`, once. Returns false if there was none.
bool ReportLastRun();

/// Returns the last crash that wasn't reported to the operator yet, in the form for an alert: one line, without the
/// folders of this machine. Returns an empty string if there is none.
std::string UnreportedCrash();
void MarkReported();

} // namespace services::CrashMark
