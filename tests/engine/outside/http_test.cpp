/*
 * Sends requests through sendHttp to a server that the fixture runs on a thread of its own, and
 * checks the answers. Each path of the server stands for one kind of behaviour, from plain text to
 * silence, broken-off and endless answers. Callbacks run on the thread that sent the request while
 * wait runs frames, and collect in answers. Tests mostly use answerTo for one request at a time;
 * send and wait are used apart when several must overlap or something happens in between.
 */
#include "engine/outside/http.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <atomic>
#include <thread>

#include "engine/core/world.h"
#include "engine/outside/device.h"

// A real server on this machine.
class HttpTest : public testing::Test {
 protected:
  void SetUp() override {
    setenv("no_proxy", "127.0.0.1", 1);
    // Waiting handlers hold their thread: "/together" needs ten at the same time, so a smaller
    // pool than that would never let them go.
    server.new_task_queue = [] { return new httplib::ThreadPool(16); };
    server.Get("/hello", [](auto&, auto& answer) {
      answer.set_header("Date", "Mon, 01 Jan 2024 00:00:00 GMT");
      // The length is given because the text has a zero byte in the middle, where a plain literal
      // would end.
      answer.set_content(std::string("a\0b", 3), "text/plain");
    });
    server.Get("/moved", [](auto&, auto& answer) { answer.set_redirect("/hello"); });
    server.Get("/file", [](auto&, auto& answer) { answer.set_redirect("file:///etc/passwd"); });
    // Holds its thread until TearDown sets over, even when the client has long given up.
    server.Get("/silent", [this](auto&, auto&) {
      while (!over) std::this_thread::sleep_for(std::chrono::milliseconds(5));
    });
    // Announces 1000 bytes, writes 9 and returns false, which breaks the answer off.
    server.Get("/cut", [](auto&, auto& answer) {
      answer.set_content_provider(1000, "text/plain",
                                  [](size_t, size_t, httplib::DataSink& sink) { return sink.write("only this", 9), false; });
    });
    // Sends 1 MiB blocks until a write fails, that is, until the client hangs up.
    server.Get("/endless", [](auto&, auto& answer) {
      answer.set_chunked_content_provider("text/plain", [](size_t, httplib::DataSink& sink) {
        static const std::string block(1 << 20, ' ');
        return sink.write(block.data(), block.size());
      });
    });
    // Answers once ten requests are inside at the same time; over lets them out if that doesn't
    // happen.
    server.Get("/together", [this](auto&, auto& answer) {
      for (++here; here < 10 && !over;) std::this_thread::sleep_for(std::chrono::milliseconds(1));
      answer.set_content("all", "text/plain");
    });
    server.Post("/echo", [](auto& request, auto& answer) {
      std::string text = request.get_header_value("Content-Type") + "|" + request.body;
      if (request.is_multipart_form_data()) {
        // For forms, the raw body with its separators is replaced by one "name,file,type,content|"
        // for each part.
        text.clear();
        for (auto& [name, part] : request.files) text += name + "," + part.filename + "," + part.content_type + "," + part.content + "|";
      }
      answer.set_content(text, "text/plain");
    });
    // Binding comes before the thread starts, so port is known to the tests and doesn't change
    // while the server runs.
    port = server.bind_to_any_port("127.0.0.1");
    thread = std::thread([this] { server.listen_after_bind(); });
    while (!server.is_running()) std::this_thread::yield();
  }
  void TearDown() override {
    // Must come first: handlers still looping would keep the server from finishing, and join would
    // wait for them. The thread has to be joined before its member is destroyed, or the program
    // ends.
    over = true;
    stopHttp();
    server.stop();
    thread.join();
    world().clear();
  }

  std::string at(const std::string& path) { return "http://127.0.0.1:" + std::to_string(port) + path; }
  void send(HttpRequest request) {
    // Remembers the sending thread and checks it in the callback; answers needs no lock because of
    // this.
    sendHttp(std::move(request), [this, main = std::this_thread::get_id()](const HttpAnswer& answer) {
      EXPECT_EQ(std::this_thread::get_id(), main);
      answers.push_back(answer);
    });
  }
  // Frames until so many answers have come, and a few more for one too many.
  void wait(size_t count) {
    // Gives up after 4000 rounds of at least 2 ms, about 8 seconds or more.
    for (int i = 0; i < 4000 && answers.size() < count; ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      world().frame();
    }
    for (int i = 0; i < 5; ++i) world().frame();
    ASSERT_EQ(answers.size(), count);
  }
  HttpAnswer answerTo(HttpRequest request) {
    answers.clear();
    send(std::move(request));
    wait(1);
    // A failed ASSERT leaves wait but not this method, so answers may be empty here.
    return answers.empty() ? HttpAnswer{} : answers[0];
  }

  httplib::Server server;
  std::thread thread;
  int port = 0;
  std::atomic<bool> over = false;
  std::atomic<int> here = 0;
  std::vector<HttpAnswer> answers;
};

TEST_F(HttpTest, AnswersCarryBytesAndHeaders) {
  for (const char* path : {"/hello", "/moved"}) {
    HttpAnswer answer = answerTo({.url = at(path)});
    EXPECT_TRUE(answer.ok) << answer.error;
    EXPECT_EQ(answer.status, 200);
    EXPECT_EQ(answer.body, std::string("a\0b", 3));
    // Sent as "Date", found as "date": header names are stored in small letters.
    EXPECT_EQ(answer.headers["date"], "Mon, 01 Jan 2024 00:00:00 GMT");
  }
}

TEST_F(HttpTest, PostsArriveAsSent) {
  // An empty post still goes out as a POST; "/echo" is registered for nothing else.
  EXPECT_EQ(answerTo({.url = at("/echo"), .post = ""}).body, "application/x-www-form-urlencoded|");
  EXPECT_EQ(answerTo({.url = at("/echo"), .post = urlEncoded("a b&\xc3\xa9")}).body, "application/x-www-form-urlencoded|a%20b%26%C3%A9");
  std::string large(3 << 20, 'x');
  EXPECT_EQ(answerTo({.url = at("/echo"), .post = large, .contentType = "application/json"}).body, "application/json|" + large);
  HttpRequest form{.url = at("/echo")};
  form.parts = {{.name = "id", .content = "7"}, {.name = "shot", .content = "\x89PNG", .fileName = "a.png", .contentType = "image/png"}};
  EXPECT_EQ(answerTo(form).body, "id,,,7|shot,a.png,image/png,\x89PNG|");
}

TEST_F(HttpTest, EveryFailureIsOneAnswer) {
  struct Case {
    std::string url;
    int status;
  };
  for (auto& [url, status] : {Case{at("/nothing-here"), 404}, Case{"http://127.0.0.1:1/", 0}, Case{at("/silent"), 0}, Case{at("/cut"), 200},
                              Case{"file:///etc/passwd", 0}, Case{at("/file"), 302}, Case{"", 0}, Case{"no address", 0}}) {
    // Cases expecting a status, and the empty address, get 20 seconds; the rest get 1, which is
    // what ends "/silent". A status of 0 means that no answer came, while "/cut" keeps its 200 and
    // still fails.
    HttpAnswer answer = answerTo({.url = url, .timeLimit = status || url.empty() ? 20 : 1});
    EXPECT_FALSE(answer.ok) << url;
    EXPECT_FALSE(answer.error.empty()) << url;
    EXPECT_EQ(answer.status, status) << url;
    // Looks for the usual start of the passwd file, which must not get through directly or by the
    // redirect.
    EXPECT_EQ(answer.body.find("root:"), std::string::npos);
  }
}

TEST_F(HttpTest, SilentServersAndEndlessAnswersAreGivenUp) {
  for (const char* path : {"/silent", "/endless"}) {
    // The silence limit ends "/silent", but "/endless" keeps talking and has to be stopped for its
    // size, below 100 MiB.
    HttpAnswer answer = answerTo({.url = at(path), .longestSilence = 1});
    EXPECT_FALSE(answer.ok) << path;
    EXPECT_LT(answer.body.size(), 100u << 20);
  }
}

TEST_F(HttpTest, NothingComesThroughACutNetwork) {
  send({.url = at("/echo"), .post = "under way"});
  // Cut after sending: even a request already on its way must come back as a failure.
  device::switches.network = false;
  wait(1);
  EXPECT_FALSE(answers[0].ok);
  EXPECT_FALSE(answerTo({.url = at("/hello")}).ok);
  device::switches.network.reset();
  EXPECT_TRUE(answerTo({.url = at("/hello")}).ok);
}

TEST_F(HttpTest, TenRunAtOnce) {
  // If fewer than ten ran at once, the handlers would wait on until the 5 second limit, and the
  // bodies wouldn't be "all".
  for (int i = 0; i < 10; ++i) send({.url = at("/together"), .timeLimit = 5});
  wait(10);
  for (HttpAnswer& answer : answers) EXPECT_EQ(answer.body, "all") << answer.error;
}

TEST_F(HttpTest, StoppingEndsWhatIsUnderWay) {
  for (int i = 0; i < 3; ++i) send({.url = at("/silent")});
  // Gives the requests time to reach the server, so that stopHttp meets them under way.
  std::this_thread::sleep_for(std::chrono::milliseconds(20));
  stopHttp();
  // Each stopped request still gets exactly one answer.
  wait(3);
  EXPECT_FALSE(answers[0].ok);
  EXPECT_TRUE(answerTo({.url = at("/hello")}).ok);  // and a new start works
}
