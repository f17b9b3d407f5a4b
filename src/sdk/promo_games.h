// Other games of ours that this one shows. Remote configuration brings the catalogue, which is kept between launches; here it's decided
// which of them comes next, on buttons, in lists and in native ads. One that was tapped rests: for a day, or in native ads until all were.
#pragma once
#include <optional>
#include <string>
#include <vector>

struct PromoGameOb {
  std::string name, pkg, appid;
  std::string icons;       // addresses of small pictures, joined by ","; several are played in a loop
  std::string imgH, imgV;  // of a large one, landscape and portrait
  std::string link;        // opened instead of the store's page
  std::string des;         // what it's about, or the key of a text that tells it

  std::vector<std::string> listImgs() const;
  std::string getImg(size_t index) const;  // nothing beyond the last
};
enum class MyAdNativeOrient { Vertical, Horizontal };

namespace promoGames {
using Pick = std::optional<PromoGameOb>;

void begin();        // a launch
void parserPromo();  // throws when the configuration makes no sense

Pick getGamePromo();  // the button's, until it moves on
Pick nextGamePromo();
Pick getGameHasIcon();                               // one whose picture needn't be fetched
std::vector<PromoGameOb> getListGamePromo(int num);  // each list begins where the last one ended
Pick getGame4Native(MyAdNativeOrient orient);        // one that has such a picture

void onClickPromoGame(const PromoGameOb& game);  // leads to its page
void onclickNativePromo(const PromoGameOb& game);
void report(const PromoGameOb& game, bool tapped);  // to the attribution service
}  // namespace promoGames
