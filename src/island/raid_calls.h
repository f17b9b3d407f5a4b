// What the raid server is asked: for opponents, for who attacked the player, and for the ranking; and what it is told.
#pragma once
#include "island/records.h"
#include "sdk/game_res.h"
#include "server/single_ton_api.h"

// The call starts with a slash and is appended as it stands: with an empty raidBaseUrl
// "/save-user" becomes "/api/save-user", the form in which raid_standin.cpp lists its answers. A
// base of their own replaces "/api" altogether.
inline std::string raidPath(const char* call) {  // they may have a server of their own
  std::string own = ApiManager::raidBaseUrl;
  return (own.empty() ? "/api" : own) + call;
}

class APIGetUserAttack : public SingleTonApi<APIGetUserAttack, std::vector<DataUser>> {
 public:
  // The caller gets a Reply back instead of passing a callback, as the two list requests below
  // want.
  Reply<std::vector<DataUser>> Request(int sumStar) {
    return GetRequest(raidPath("/list-user-same-sumstar"), {{"userId", GameRes::PlayerId()}, {"sumStar", std::to_string(sumStar)}}, 15, {});
  }
};
class APIPostResultMatch : public SingleTonApi<APIPostResultMatch, int> {
 public:
  // Nobody hears whether this arrived, since no callback goes along. userId is the attacker and
  // userIdAttack the one who was attacked.
  void Request(const std::string& userIdAttack, int statusAttack, int pointMinus) {
    PostRequest(raidPath("/save-user-attack"),
                {{"userId", GameRes::PlayerId()},
                 {"userIdAttack", userIdAttack},
                 {"statusAttack", std::to_string(statusAttack)},
                 {"pointMinus", std::to_string(pointMinus)}},
                0, {});
  }
};
class APIRequestAttackHistory : public SingleTonApi<APIRequestAttackHistory, std::vector<DataUser>> {
 public:
  void Request(int islandId, CallBack callBack) {
    GetRequest(raidPath("/list-user-attack"), {{"userId", GameRes::PlayerId()}, {"islandId", std::to_string(islandId)}}, 10,
               std::move(callBack));
  }
};
class APIRequestRanking : public SingleTonApi<APIRequestRanking, std::vector<DataUser>> {
 public:
  // Island and stars go along in the query, but the answer in raid_standin.cpp ranks by the stored
  // records and reads neither.
  void Request(int islandId, int stars, CallBack callBack) {
    GetRequest(raidPath("/rankbysumstar"),
               {{"userId", GameRes::PlayerId()}, {"island_id", std::to_string(islandId)}, {"star", std::to_string(stars)}}, 10,
               std::move(callBack));
  }
};
class APIRequestSaveDataUser : public SingleTonApi<APIRequestSaveDataUser, int> {
 public:
  // The whole record travels as the JSON body, not in the query, so a new field of DataUser needs
  // no change here.
  void Request(const DataUser& user, CallBack callBack) {
    PostJson(raidPath("/save-user"), {}, MasterHelper::JsonSerializeObject(user), 0, std::move(callBack));
  }
};
