/*
 * Checks what the program learns from the machine it runs on: its id, language, country and
 * picture folder, and which addresses it agrees to open. The answers depend on state of the whole
 * process, namely the folder in use, environment variables and device::switches, so the tests set
 * these step by step and read the answer after each change. Refusals and damage are also looked
 * for in the logged errors.
 */
#include "engine/outside/device.h"

#include <filesystem>
#include <map>

#include "../state/folder_fixture.h"
#include "engine/core/log.h"
#include "engine/core/random.h"

using DeviceTest = FolderTest;

TEST_F(DeviceTest, TheIdStaysUnlessItsFileIsDamaged) {
  seedRandom(1);
  std::string id = device::id();
  EXPECT_EQ(id.size(), 36u);
  std::string other = folder + "/other";
  files::useFolder(other);
  // The id belongs to the folder: another folder gives another id, and coming back gives the first
  // one again.
  EXPECT_NE(device::id(), id);
  files::useFolder(folder);
  EXPECT_EQ(device::id(), id);

  files::useFolder(other);
  files::write("device-id", "?");
  files::useFolder(folder);
  // Asking in the first folder in between means the next answer for the other one can't be a
  // remembered id; it has to come from the damaged file.
  device::id();
  files::useFolder(other);
  EXPECT_EQ(device::id().size(), 36u);
  EXPECT_NE(takeErrors().find("device-id.damaged-1"), std::string::npos);
}

TEST_F(DeviceTest, LanguageAndCountryComeFromTheLocale) {
  // Unset and empty are treated alike, so the last line unsets the variable in both cases.
  std::string before = getenv("LC_ALL") ? getenv("LC_ALL") : "";
  struct Case {
    const char *locale, *language, *country;
  };
  // Encoding and "@" suffix are dropped and the country is in small letters: "sr_RS@latin" gives
  // "sr" and "rs". "C" and "POSIX" name no language and become "en" without a country.
  for (auto& [locale, language, country] : {Case{"pt_BR.UTF-8", "pt", "br"}, Case{"C.UTF-8", "en", ""}, Case{"POSIX", "en", ""},
                                            Case{"de", "de", ""}, Case{"sr_RS@latin", "sr", "rs"}, Case{"fil_PH", "fil", "ph"}}) {
    setenv("LC_ALL", locale, 1);
    EXPECT_EQ(device::language(), language) << locale;
    EXPECT_EQ(device::country(), country) << locale;
  }
  before.empty() ? unsetenv("LC_ALL") : setenv("LC_ALL", before.c_str(), 1);
}

TEST_F(DeviceTest, OnlyWebAddressesAreOpened) {
  EXPECT_TRUE(device::openAddress("https://example.org/a?b=c&d='e'"));
  for (const char* address : {"", "--help", "file:///etc/passwd", "javascript:alert(1)", "https://a b", "http://a\n"}) {
    EXPECT_FALSE(device::openAddress(address)) << address;
    // Fetched for each address, so every refusal must log an error of its own.
    EXPECT_FALSE(takeErrors().empty()) << address;
  }
}

TEST_F(DeviceTest, PicturesGoWhereTheDesktopKeepsThem) {
  std::map<std::string, std::string> before;
  for (const char* name : {"HOME", "XDG_CONFIG_HOME", "XDG_PICTURES_DIR"}) {
    // Copied into strings, since the text getenv points to may not survive unsetenv.
    if (const char* value = getenv(name)) before[name] = value;
    unsetenv(name);
  }
  EXPECT_EQ(device::pictures(), folder + "/pictures") << "nobody looks for them elsewhere without a window";
  device::switches.desktop = true;
  setenv("HOME", folder.c_str(), 1);
  std::filesystem::create_directory(folder + "/.config");
  EXPECT_EQ(device::pictures(), folder + "/Pictures");
  struct Case {
    const char* list;
    std::string pictures;
  };
  // The first list has a commented line to skip and a $HOME to replace, the second has escaped
  // quotes, and the third names a relative path, which falls back to Pictures in the home folder.
  for (auto& [list, pictures] :
       {Case{"# XDG_PICTURES_DIR=\"/no\"\nXDG_MUSIC_DIR=\"$HOME/Music\"\nXDG_PICTURES_DIR=\"$HOME/Bilder\"\n", folder + "/Bilder"},
        Case{"XDG_PICTURES_DIR=\"/media/a \\\"b\\\"\"", "/media/a \"b\""}, Case{"XDG_PICTURES_DIR=\"odd\"", folder + "/Pictures"}}) {
    put(".config/user-dirs.dirs", list);
    EXPECT_EQ(device::pictures(), pictures) << list;
  }
  // The variable wins over the list, which still holds the last case.
  setenv("XDG_PICTURES_DIR", "/told", 1);
  EXPECT_EQ(device::pictures(), "/told");
  device::switches.desktop = false;
  unsetenv("XDG_PICTURES_DIR");
  for (auto& [name, value] : before) setenv(name.c_str(), value.c_str(), 1);
}
