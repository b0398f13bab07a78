#include "services/store/Store.h"

#include "services/eventlog/EventLog.h"

namespace services {
namespace {

class LocalStore final : public Store {
public:
    void Initialize(Callback<Nothing> done) override { Succeed("initialize", std::move(done)); }
    void PrepareReview(Callback<Nothing> done) override { Succeed("prepare review", std::move(done)); }
    void ShowReview(Callback<Nothing> done) override { Succeed("show review", std::move(done)); }

private:
    void Succeed(const char* what, Callback<Nothing> done) {
        Reply<Nothing>(std::move(done), [what] {
            EventLog::Write("store", what);
            return Nothing();
        });
    }
};

} // namespace

Store& Store::Instance() {
    static LocalStore store;
    return store;
}

} // namespace services
