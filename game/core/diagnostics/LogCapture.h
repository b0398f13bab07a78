#pragma once

/// Copies the log into the crash reports, so that each report comes with the lines that led to it.
namespace LogCapture {

void Begin();

} // namespace LogCapture
