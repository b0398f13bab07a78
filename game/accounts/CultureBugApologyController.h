#pragma once

/// Version 14.5 read numbers incorrectly on devices whose decimal separator isn't a point. Players who seem to have
/// lost progress this way are reported once, so that the support team can compensate them.
class CultureBugApologyController {
public:
    static void Check();
    static bool IsLikelyVictim(char decimalSeparator);
};
