/*
 * Accepts games on a loopback port, opens a connection to the server for each, and copies bytes
 * both ways through queues of chunks with due times. In each direction, `Read` fills the queue and
 * starts `Write`, which runs until the queue is empty. All coroutines share one thread, so queues,
 * connections and random numbers need no locks. The public methods that look at connections post
 * their work to that thread and wait for it.
 */
#include "tests/support/NetworkProxy.h"

#include <asio/awaitable.hpp>
#include <asio/co_spawn.hpp>
#include <asio/detached.hpp>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/steady_timer.hpp>
#include <asio/use_awaitable.hpp>
#include <asio/use_future.hpp>
#include <asio/write.hpp>
#include <deque>
#include <thread>

using asio::use_awaitable;
using asio::ip::tcp;
using SteadyClock = std::chrono::steady_clock;

struct NetworkProxy::Worker {
    struct Direction {
        tcp::socket &from, &to;
        asio::steady_timer timer{from.get_executor()};
        NetworkConditions::Way way;
        std::size_t bytesRead = 0;
        /// When each chunk is due, and its bytes. An empty chunk ends the stream.
        std::deque<std::pair<double, std::string>> underWay;
    };
    // The directions refer to the sockets beside them, so a connection must never move. That is
    // why connections are kept in a deque, which leaves its elements in place when it grows at the
    // end.
    struct Connection {
        tcp::socket game, server{game.get_executor()};
        Direction up{game, server}, down{server, game};
        bool isStalled = false;
    };

    asio::awaitable<void> Accept() {
        while (true) {
            tcp::socket accepted = co_await acceptor.async_accept(use_awaitable);
            Connection& connection = connections.emplace_back(std::move(accepted));
            // This call blocks the proxy's thread, so both ends are open before either direction
            // is read.
            connection.server.connect(server);
            for (Direction* direction : {&connection.up, &connection.down}) {
                // Otherwise TCP could hold small chunks back and add delays of its own.
                direction->to.set_option(tcp::no_delay(true));
                asio::co_spawn(io, Read(connection, *direction), asio::detached);
            }
        }
    }

    asio::awaitable<void> Read(const Connection& connection, Direction& direction) {
        std::string chunk(64 * 1024, 0);
        for (std::size_t size = 1; size > 0;) {
            try {
                size = co_await direction.from.async_read_some(asio::buffer(chunk), use_awaitable);
            } catch (const std::system_error&) {
                // A broken connection counts as the end of the stream, and is passed on with the
                // usual delay.
                size = 0;
            }
            // Stalled data is still read, so the sender doesn't notice full buffers, but it is
            // neither counted nor forwarded. A size of 0 ends the loop here too, without closing
            // the other side.
            if (connection.isStalled) continue;
            direction.bytesRead += size;
            const double now = std::chrono::duration<double>(SteadyClock::now() - start).count();
            // With a delay of 0.1 s and no jitter or late writes, a chunk read at 2.00 s is due at
            // 2.05 s, unless an earlier one is due later.
            direction.underWay.emplace_back(direction.way.Due(conditions, now, random), chunk.substr(0, size));
            // One entry means that the queue was empty and no writer is running. `Write` removes
            // an entry only after sending it, so two writers never share a direction.
            if (direction.underWay.size() == 1) asio::co_spawn(io, Write(direction), asio::detached);
        }
    }

    asio::awaitable<void> Write(Direction& direction) {
        for (; !direction.underWay.empty(); direction.underWay.pop_front()) {
            // These references survive the wait, because `Read` only appends to the deque.
            const auto& [due, bytes] = direction.underWay.front();
            direction.timer.expires_at(start + std::chrono::microseconds(static_cast<long>(due * 1e6)));
            co_await direction.timer.async_wait(use_awaitable);
            // Only the sending half is closed, so the opposite direction can still deliver its
            // data.
            if (bytes.empty()) direction.to.shutdown(tcp::socket::shutdown_send);
            else co_await asio::async_write(direction.to, asio::buffer(bytes), use_awaitable);
        }
    }

    const NetworkConditions conditions;
    const tcp::endpoint server;
    const SteadyClock::time_point start = SteadyClock::now();
    std::mt19937 random{conditions.seed};
    asio::io_context io{1};
    tcp::acceptor acceptor{io, {asio::ip::address_v4::loopback(), 0}};
    std::deque<Connection> connections;
    // Declared last, so that it is destroyed and joined before the sockets and the context that it
    // uses.
    std::jthread thread;
};

NetworkProxy::NetworkProxy(const std::string& serversAddress, const NetworkConditions& conditions) {
    // `stoi` stops at the first character that isn't a digit, so the part from '#' may follow the
    // port. That part is copied to the proxy's own address.
    const auto port = static_cast<unsigned short>(std::stoi(serversAddress.substr(serversAddress.find(':') + 1)));
    worker = std::make_unique<Worker>(conditions, tcp::endpoint(asio::ip::address_v4::loopback(), port));
    address = "127.0.0.1:" + std::to_string(worker->acceptor.local_endpoint().port()) +
              serversAddress.substr(serversAddress.find('#'));
    asio::co_spawn(worker->io, worker->Accept(), asio::detached);
    worker->thread = std::jthread([this] { worker->io.run(); });
}

NetworkProxy::~NetworkProxy() { worker->io.stop(); }

void NetworkProxy::Stall(std::size_t connection) {
    // Waiting for the result means that the stall is in force on return, and passes on the
    // exception of `at` for an unknown number.
    asio::post(worker->io, asio::use_future([&] { worker->connections.at(connection).isStalled = true; })).get();
}

std::size_t NetworkProxy::BytesToGame(std::size_t connection) const {
    const auto& all = worker->connections;
    // A connection that isn't open yet counts as 0 bytes, so tests can poll for it.
    const auto count = [&] { return connection < all.size() ? all[connection].down.bytesRead : 0; };
    return asio::post(worker->io, asio::use_future(count)).get();
}
