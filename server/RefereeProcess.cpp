/*
 * Keeps a child process and puts questions to it over a socket pair, one line each way. ask()
 * holds the lock from start to finish, so two askers can't get each other's answers, and a single
 * deadline covers both sending and receiving. A failed exchange ends the child, as its late answer
 * would otherwise be read as that to the next question. process and line go together: with process
 * at 0 there is no open line.
 */
#include "server/RefereeProcess.h"

#include <csignal>
#include <dlfcn.h>
#include <filesystem>
#include <poll.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include "core/ChessApplication.h"

RefereeProcess::Settings RefereeProcess::Settings::ofGame() {
    // Beside the game's library, whatever program has loaded that.
    Dl_info library{};
    // dladdr finds a library by an address within it, and this function's address serves for that
    // alone; it is not called here.
    ChessApplication* (*inLibrary)() = &ChessApplication::getInstance;
    dladdr(reinterpret_cast<void*>(inLibrary), &library);
    const std::filesystem::path path = library.dli_fname ? library.dli_fname : "";
    return {std::filesystem::absolute(path).parent_path() / "vxreferee", FileUtils::getInstance()->getResourceRoot()};
}

RefereeProcess::~RefereeProcess() { end(); }

std::optional<std::string> RefereeProcess::ask(const std::string& question) {
    std::lock_guard guard(lock);
    const Time deadline = std::chrono::steady_clock::now() + settings.patience;
    if (!isAlive()) end(); // since the last question, which is no reason to fail this one
    if (process == 0 && !start()) return std::nullopt;
    std::optional<std::string> answer;
    if (send(question + "\n", deadline)) answer = receive(deadline);
    if (!answer) end();
    return answer;
}

// WNOWAIT leaves a dead child unreaped, so that end() can still wait for it. With WNOHANG, si_pid
// stays 0 while the child runs.
bool RefereeProcess::isAlive() const {
    siginfo_t state{};
    return process != 0 && waitid(P_PID, process, &state, WEXITED | WNOHANG | WNOWAIT) == 0 && state.si_pid == 0;
}

bool RefereeProcess::start() {
    int ends[2];
    // Close-on-exec keeps both ends out of the child except as the copies made by dup2, which
    // don't inherit the flag. The parent closes its own ends[1] after the spawn; while it held
    // that open, the child's death would not show as end of stream in receive().
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) return false;
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, ends[1], STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&files, ends[1], STDOUT_FILENO);
    // Closes everything from 3 upwards, which the child would otherwise inherit from the host
    // program.
    posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);
    // A virtual machine holds back signals that the referee must hear.
    posix_spawnattr_t attributes;
    sigset_t none;
    sigemptyset(&none);
    posix_spawnattr_init(&attributes);
    posix_spawnattr_setsigmask(&attributes, &none);
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSIGMASK);

    std::string program = settings.program, folder = settings.gameFolder;
    char* const arguments[] = {program.data(), folder.data(), nullptr};
    pid_t started = 0;
    // posix_spawn returns its error number instead of setting errno, hence strerror(fault) below.
    const int fault = posix_spawn(&started, program.c_str(), &files, &attributes, arguments, environ);
    posix_spawnattr_destroy(&attributes);
    posix_spawn_file_actions_destroy(&files);
    ::close(ends[1]);
    if (fault != 0) {
        engine::log("the referee %s can't be started: %s", program.c_str(), std::strerror(fault));
        ::close(ends[0]);
        return false;
    }
    process = started;
    line = ends[0];
    return true;
}

void RefereeProcess::end() {
    if (process == 0) return;
    ::close(std::exchange(line, -1));
    ::kill(process, SIGKILL);
    // The wait reaps the child, so no zombie remains; a signal that interrupts it only means
    // waiting again.
    while (waitpid(process, nullptr, 0) < 0 && errno == EINTR) {
    }
    process = 0;
}

bool RefereeProcess::await(short event, Time deadline) const {
    while (true) {
        // Rounded up, so that 0.4 ms left still waits 1 ms instead of counting as expired. It is
        // reckoned anew after each interruption, which keeps signals from stretching the deadline.
        const auto left = std::chrono::ceil<std::chrono::milliseconds>(deadline - std::chrono::steady_clock::now());
        pollfd waiting{line, event, 0};
        const int ready = left.count() > 0 ? ::poll(&waiting, 1, static_cast<int>(left.count())) : 0;
        if (ready >= 0 || errno != EINTR) return ready > 0;
    }
}

bool RefereeProcess::send(std::string_view question, Time deadline) const {
    while (!question.empty()) {
        if (!await(POLLOUT, deadline)) return false;
        // MSG_NOSIGNAL makes a dead child an error here and not a SIGPIPE for the whole program.
        // Only part may be taken: of 100 bytes with 60 sent, the loop goes on with the last 40.
        const ssize_t sent = ::send(line, question.data(), question.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
        if (sent < 0 && errno != EAGAIN && errno != EINTR) return false;
        if (sent > 0) question.remove_prefix(static_cast<size_t>(sent));
    }
    return true;
}

std::optional<std::string> RefereeProcess::receive(Time deadline) const {
    std::string answer;
    std::array<char, 65536> bytes;
    // An answer may come in several pieces; it is complete when the newline is the last byte,
    // which holds because only one question is open at a time.
    while (answer.empty() || answer.back() != '\n') {
        if (!await(POLLIN, deadline)) return std::nullopt;
        const ssize_t count = ::recv(line, bytes.data(), bytes.size(), MSG_DONTWAIT);
        if (count == 0 || (count < 0 && errno != EAGAIN && errno != EINTR)) return std::nullopt;
        if (count > 0) answer.append(bytes.data(), static_cast<size_t>(count));
    }
    answer.pop_back();
    return answer;
}
