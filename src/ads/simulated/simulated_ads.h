// Our own ad network, which stands in where a phone would have one: it answers as a network's plugin does, and what it shows tells of this
// game. It brings the plugin's ad at the start, too.
#pragma once

// How its ads go, for tests and the robot: "ad late".
enum class AdTest {
  ok,
  refuse,   // none may show
  late,     // they come 5 s after they were promised
  silent,   // they are promised and never come
  none,     // none can be loaded
  fails,    // they are promised, and can't be shown then
  early,    // the player leaves them before their end
  twice,    // everything is reported twice
  belated,  // how it went is reported 10 s after the ad has gone
  count
};
inline AdTest adTest = AdTest::ok;
