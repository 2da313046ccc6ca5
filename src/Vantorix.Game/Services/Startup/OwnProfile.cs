namespace Vantorix.Game;

/// <summary>Creates the player's public profile from the stored progress.</summary>
static class OwnProfile
{
    const int OldShips = 10;
    const int PlainShip = 3;
    const int DeviceIdLength = 10;
    const string HighestScore = "HighestScore";
    const string TimeOfHighest = "timeOfHighest";
    static readonly DateTime ReferenceDate = new(2020, 1, 1);

    /// <summary>Used for a highest score whose time was not stored.</summary>
    static readonly DateTime TimeOfUnknown = new(2018, 1, 1);

    static readonly string[] Cards =
    [
        SaveKeys.CARD_SUPER_TIME,
        SaveKeys.CARD_DAMAGE,
        SaveKeys.CARD_POWER,
        SaveKeys.CARD_SLOW_BULLET,
        SaveKeys.CARD_SLOW_ENEMY,
        SaveKeys.CARD_SHIELD_TIME,
        SaveKeys.CARD_BOMB_DAME,
        SaveKeys.CARD_DRONE_TIME,
        SaveKeys.CARD_QUEST_DROP,
        SaveKeys.CARD_LUCKY_SHIP,
        SaveKeys.CARD_DRONE_DAMAGE,
        SaveKeys.CARD_EVOLVE_TIME,
    ];

    public static User Create()
    {
        int best = Enumerable.Range(PlainShip + 1, OldShips - PlainShip).LastOrDefault(Ships.IsOwned, PlainShip);
        int level = DecodeData.Get(SaveKeys.LEVEL);
        int stars = ItemManager.GetAllCurrentStar();
        int endless = EndlessLevelGenerator.Points;
        string id = CurrentPlayer.Id;
        string country = FlagManager.GetMyCountryCode();
        int score = User.ScoreOf(level, stars, endless);
        (int favouriteShip, int favouriteSkin) = FavouriteShip.Shown;
        return new User
        {
            n = SyncDataUtil.GetNameUser("---"),
            a = score,
            b = endless,
            c = level,
            d = stars,
            e = ItemManager.GetSavedCombatPower(),
            f = Ships.Power(best),
            g = Ships.Limit(best),
            h = best - 1,
            k = id,
            idCountry = country == "unknown" ? "" : country,
            timeSpan = (int)(ReferenceDate - TimeOfBest(score)).TotalDays,
            winRate = ItemManager.GetPVPSeasonWinrate(),
            pvpPoint = DecodeData.Get(SaveKeys.PVP_POINT),
            listSpaceShip = Digits(Numbers(OldShips).Select(ship => LookOf(ship, GameNumbers.MAX_SKIN_SHIP_NEW))),
            listCard = Digits(Cards.Select(static card => Math.Min(9, DecodeData.Get(card)))),
            listMiniShip = (int)Digits(
                Numbers(GameNumbers.MAX_DRONE).Select(static drone => Drones.IsOwned(drone) ? 1 : 0)
            ),
            vip = DecodeData.Get(SaveKeys.VIP),
            clanName = OwnClan.Name,
            clanAvatar = OwnClan.Emblem,
            listEvolve = [.. Numbers(GameNumbers.MAX_SHIP).Select(ItemManager.GetShipUnlockEvolve)],
            fvShip = favouriteShip,
            fvShipSkin = favouriteSkin,
            fvWings = ItemManager.GetSuperWingUsing(),
            isFb = id.Length != DeviceIdLength,
            offlineAvatar = Avatars.Own,
            listDroneSkin =
            [
                .. Numbers(GameNumbers.MAX_DRONE)
                    .Select(static drone => HighestNumber(4, skin => ItemManager.GetDroneSkin(drone, skin) == 1)),
            ],
            listExpertItem =
            [
                .. ItemManager.ReadyExpertItems.Select(static item => Inventory.GetTypeItemOwned((int)item) + 1),
            ],
            userLv = Inventory.GetUserProfileLevel(),
            listTalentLevel =
            [
                .. Enumerable
                    .Range(0, GameNumbers.MAX_TALENT)
                    .Select(static talent => ItemManager.GetTalentLevel((TalentID)talent)),
            ],
            lastSeasonTitle = ItemManager.GetLastSeasonTitle(),
            pu = PilotManager.GetPilotUsing(),
            pl = PilotManager.GetPilotUsing() is > 0 and var captain ? PilotManager.GetPilotLevel(captain) : 0,
            pu1 = PilotManager.GetCoPilotUsing(1),
            pu2 = PilotManager.GetCoPilotUsing(2),
            ns = [.. Numbers(GameNumbers.MAX_SHIP).Skip(OldShips).Select(ship => LookOf(ship, 5))],
            co = [.. Numbers(GameNumbers.MAX_SHIP).Select(ItemManager.GetShipCostumeUsing)],
            br = DecodeData.Get(SaveKeys.BOSS_RUSH_LV),
        };
    }

    static IEnumerable<int> Numbers(int count) => Enumerable.Range(1, count);

    /// <summary>Returns the highest number that meets the condition, or 0.</summary>
    static int HighestNumber(int max, Func<int, bool> condition) => Numbers(max).LastOrDefault(condition);

    /// <summary>
    /// Returns 0 for a ship that is not owned, 9 for a golden one, otherwise 1 plus the number of its best skin.
    /// </summary>
    static int LookOf(int ship, int skins) =>
        !Ships.IsOwned(ship) ? 0
        : HextechManager.GetHextechShipLv(ship - 1, TypeHextechShip.GOLDEN) > 0 ? 9
        : 1 + HighestNumber(skins, skin => Skins.IsOwned(ship, skin));

    static long Digits(IEnumerable<int> digits) => digits.Aggregate(0L, static (number, digit) => number * 10 + digit);

    static DateTime TimeOfBest(int score)
    {
        int highest = MGEncryptedData.GetInt(HighestScore);
        if (highest == 0)
            Store(TimeOfUnknown);
        else if (score > highest)
            Store(TrustedTime.Instance.UtcNow);
        return ItemManager.ReadTimestamp(TimeOfHighest, TimeOfUnknown);

        void Store(DateTime time)
        {
            MGEncryptedData.SetInt(HighestScore, score);
            ItemManager.WriteTimestamp(TimeOfHighest, time);
        }
    }
}
