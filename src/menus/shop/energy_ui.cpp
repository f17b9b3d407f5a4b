// More of the energy that runs cost, where they do: for a film, or for gems.
#include "data/data_manager.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "sound/audio_manager.h"
#include "ui/store.h"
#include "ui/ui_base.h"
#include "ui/watch_film.h"

struct DataEnergyPrice {
  int amount = 0, price = 0;  // energy, gems
};
RECORD(DataEnergyPrice, amount, price)

class UIGetMoreEnergy : public UIBase {
 public:
  std::vector<DataEnergyPrice> data;
  int amountAds = 10;
  Ref<Button> btnWatchAds, btnConvert1, btnConvert2;
  std::vector<Ref<Label>> prices, amounts;
  Ref<Label> txtAmountAds;

  void SetUp() override {
    UIBase::SetUp();
    btnConvert1->click.listen(*this, [this] { OnClickConvert(0); });
    btnConvert2->click.listen(*this, [this] { OnClickConvert(1); });
    // The amount is copied and give() is static, so the energy arrives even if this window is gone
    // when the film ends.
    btnWatchAds->click.listen(*this, [this] { watchFilm("spin", [energy = amountAds] { give(energy); }); });
  }
  void Show() override {
    UIBase::Show();
    // Both label lists need at least as many entries as data, or at() throws.
    for (size_t i = 0; i < data.size(); ++i) {
      prices.at(i)->text = std::to_string(data[i].price);
      amounts.at(i)->text = "x" + std::to_string(data[i].amount);
    }
    txtAmountAds->text = "x" + std::to_string(amountAds);
  }

 private:
  static void give(int energy) {
    DataManager::AddEnergy(energy);
    audio().PlaySFX(audio().upgradeTank);
  }
  // The two buttons pass 0 and 1, so data must hold two offers. With too few gems nothing is
  // taken: the window hides first and the shop opens in its place. Otherwise the gems go before
  // the energy comes.
  void OnClickConvert(int row) {
    const DataEnergyPrice& offer = data.at(row);
    if (DataManager::GetGem() < offer.price) {
      Hide();
      return openShop(1);
    }
    DataManager::AddGem(-offer.price, 0, "convert_energy", true);
    give(offer.amount);
  }
};
COMPONENT(UIGetMoreEnergy, UIBase, data, amountAds, btnWatchAds, btnConvert1, btnConvert2, prices, amounts, txtAmountAds)
