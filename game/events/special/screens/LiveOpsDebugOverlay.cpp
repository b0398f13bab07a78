/*
 * Gives testers two texts made from the same catalogs: a live list of what is running now, and a
 * table of what falls due within a number of days. Both take the UTC time once and measure events
 * and sales in ticks against it. The live text goes through the events that the data handler
 * lists, while the table asks the catalog year by year and collects its rows in a sorted set. Both
 * take their sales from `DatedSales`, which leaves out items without a start and an end.
 */
#include "game/events/special/screens/LiveOpsDebugOverlay.h"

#include "engine/window/Window.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/core/testers/Overlay.h"
#include "game/events/special/SpecialEventCatalogs.h"
#include "game/events/special/SpecialEventsDataHandler.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "game/shop/purchases/IAPItem.h"

namespace {

const testers::Overlay liveOpsOverlay{"LiveOps", [] { return LiveOpsDebugOverlay::ShowDebugOverlay; },
                                      &LiveOpsDebugOverlay::OverlayText};

constexpr std::int64_t ticksOfDay = engine::Clock::ticksPerDay;

// The defaulted comparison goes through the members in the order of their declaration, so a set of
// rows is sorted by start, then end, type and name. Permanent events come first because of their
// zeros, and equal rows merge into one. Reordering the members would reorder the exported table.
struct ScheduleRow {
    std::int64_t start, end; ///< Both 0 for permanent events.
    std::string type, name;
    auto operator<=>(const ScheduleRow&) const = default;
};

std::string NameWithRecordings(const SpecialEventInfo& event) {
    return event.cassettePath.empty() ? event.eventName : fmt::format("{} ({})", event.eventName, event.cassettePath);
}

// Both divisions drop the remainder: 1 day, 5 hours and 59 minutes gives "1d 5h", and less than an
// hour gives "0d 0h".
std::string DaysAndHours(std::int64_t ticks) {
    return fmt::format("{}d {}h", ticks / ticksOfDay, ticks % ticksOfDay / engine::Clock::ticksPerHour);
}

std::string TimeLeft(std::int64_t ticks) { return fmt::format("<color=#ff0>[{} left]</color>", DaysAndHours(ticks)); }

auto DatedSales() {
    return IAPCatalog::Items() |
           std::views::filter([](const IAPItem& item) { return item.startDateTicks > 0 && item.endDateTicks > 0; });
}

std::set<ScheduleRow> ScheduleRows(engine::DateTime now, engine::DateTime horizon) {
    std::set<ScheduleRow> rows;
    // Keeps a row that overlaps the time from now to the horizon, so an event that began last week
    // and ends tomorrow is in, and one that ends at this very tick is out.
    const auto addIfDue = [&](ScheduleRow row) {
        if (row.end > now.ticks && row.start < horizon.ticks) rows.insert(std::move(row));
    };
    CatalogCheck toldAlready;
    // The catalog is asked by calendar year, so a short span can need two: 20 December plus 30
    // days ends on 19 January. An event that comes up in both years still gives one row, as the
    // set drops the copy.
    for (int year = now.Year(); year <= horizon.Year(); ++year)
        for (const SpecialEventInfo& event : SpecialEventsInfo::Current().InYear(year, toldAlready))
            if (event.timeRestricted) addIfDue({event.startTime, event.endTime, "EVENT", NameWithRecordings(event)});
            else rows.insert({0, 0, "PERSISTENT", event.eventName});
    // Each sale is tried on its own dates and again 365 days later. One that ended 100 days ago
    // fails the first time, but its shifted end lies 265 days ahead, so a long enough export lists
    // it with the later dates.
    for (const IAPItem& sale : DatedSales())
        for (const std::int64_t later : {std::int64_t{0}, 365 * ticksOfDay})
            addIfDue({sale.startDateTicks + later, sale.endDateTicks + later, "SALE", sale.productName});
    return rows;
}

} // namespace

std::string LiveOpsDebugOverlay::OverlayText() {
    const engine::DateTime now = NbGameManager::GetUtcNow();
    std::string text = fmt::format("<b>LiveOps Debug</b>\nUTC: {}\n<b>Special Events:</b>\n", now.Format("%F %T"));
    for (const SpecialEventInfo& event : SpecialEventsDataHandler::Listed())
        if (event.IsActive(now.ticks))
            text += fmt::format("  {} {}\n", NameWithRecordings(event),
                                event.timeRestricted ? TimeLeft(event.endTime - now.ticks)
                                                     : "<color=#0f0>[ALWAYS]</color>");

    // Gathered apart from `text`, because whether it is still empty at the end decides if the grey
    // line is added.
    std::string active;
    // Points at an item of the catalog after the loop has ended, so the items must outlive the
    // filtered view.
    const IAPItem* next = nullptr;
    for (const IAPItem& sale : DatedSales()) {
        if (sale.WithinTimeframe())
            active += fmt::format("\n  {} {}", sale.productName, TimeLeft(sale.endDateTicks - now.ticks));
        // Finds the nearest start that is still ahead. If two sales start at the same tick, the
        // first in the catalog stays.
        if (sale.startDateTicks > now.ticks && (next == nullptr || sale.startDateTicks < next->startDateTicks))
            next = &sale;
    }
    text += "<b>Active Sales:</b>" + active;
    if (next != nullptr)
        text += fmt::format("\n  Next: {} <color=#0ff>[in {}]</color>", next->productName,
                            DaysAndHours(next->startDateTicks - now.ticks));
    return active.empty() ? text + "\n  <color=#888>None active</color>" : text;
}

std::string LiveOpsDebugOverlay::ExportSchedule(int days) {
    constexpr int maxDays = 20 * 365;
    const engine::DateTime now = NbGameManager::GetUtcNow();
    std::string text = fmt::format("LiveOps Schedule Export — {} + {} days\n\n", now.Format("%F"), days);
    text += "| Type       | Name                                | Start      | End        | Days |\n"
            "|------------|-------------------------------------|------------|------------|------|\n";
    // Clamping keeps a negative number from putting the horizon before now. With 0 days the
    // horizon is now itself, which leaves the permanent events and whatever has begun but not
    // ended.
    for (const ScheduleRow& row : ScheduleRows(now, now.AddDays(std::clamp(days, 0, maxDays)))) {
        // An end of 0 can only come from a permanent event, since dated rows are added only if
        // they end after now.
        const bool isAlways = row.end == 0;
        const auto date = [&](std::int64_t ticks) {
            return isAlways ? "always" : engine::DateTime{ticks}.Format("%F");
        };
        // The widths are minimums: a longer name isn't cut, but pushes its row's later columns to
        // the right. The length is in whole days, so 36 hours gives "1d".
        text += fmt::format("| {:<10} | {:<35} | {:<10} | {:<10} | {:<4} |\n", row.type, row.name, date(row.start),
                            date(row.end), isAlways ? "-" : fmt::format("{}d", (row.end - row.start) / ticksOfDay));
    }
    engine::Log::Info("{}", text);
    engine::Window::SetClipboard(text);
    return text;
}
