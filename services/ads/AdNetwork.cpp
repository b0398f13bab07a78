#include "services/ads/AdNetwork.h"

namespace services {
namespace {

class NoAdNetwork final : public AdNetwork {
public:
    void Initialize(Callback<Nothing> done) override {
        Reply<Nothing>(std::move(done), [] { return Nothing(); });
    }
};

} // namespace

AdNetwork& AdNetwork::Instance() {
    static NoAdNetwork network;
    return network;
}

} // namespace services
