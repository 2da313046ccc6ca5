namespace Vantorix.Game;

/// <summary>
/// Creates the player's public profile from the stored progress. Its format was made for ten ships and ten drones, and
/// packs their looks into numbers with a digit for each. For example, the first digits 209 mean that the player has
/// ship 1 with its first skin, not ship 2, and a golden ship 3. The ships that came later have a list of their own.
/// <see cref="PlayerLooks"/> reads all this.
/// </summary>
static class OwnProfile
{
    const int HighestDigit = 9;

    /// <summary>Skins of each ship that came after the first ten.</summary>
    const int SkinsPerNewShip = 5;
    const int SkinsPerDrone = 4;
    const int DefaultBestShip = 3;

    /// <summary>Ids of this length belong to players without an account.</summary>
    const int DeviceIdLength = 10;
    const string HighestScoreKey = "HighestScore";
    const string HighestScoreTimeKey = "timeOfHighest";
    static readonly DateTime ReferenceDate = new(2020, 1, 1);

    /// <summary>Used for a highest score whose time was not stored.</summary>
    static readonly DateTime UnknownScoreTime = new(2018, 1, 1);

    /// <summary>The talent cards, in the order in which their levels are sent.</summary>
    static readonly string[] CardKeys =
    [
        SaveKeys.CardSuperTime,
        SaveKeys.CardDamage,
        SaveKeys.CardPower,
        SaveKeys.CardSlowBullet,
        SaveKeys.CardSlowEnemy,
        SaveKeys.CardShieldTime,
        SaveKeys.CardBombDamage,
        SaveKeys.CardDroneTime,
        SaveKeys.CardQuestDrop,
        SaveKeys.CardLuckyShip,
        SaveKeys.CardDroneDamage,
        SaveKeys.CardEvolveTime,
    ];

    public static PlayerProfile Create()
    {
        int bestShip = Enumerable
            .Range(DefaultBestShip + 1, PlayerLooks.PackedCount - DefaultBestShip)
            .LastOrDefault(Ships.IsOwned, DefaultBestShip);
        int level = ProtectedData.Get(SaveKeys.CampaignLevel);
        int stars = CampaignRecords.CountAllStars();
        int endless = EndlessProgress.Points;
        string id = CurrentPlayer.PlayerId;
        string country = Countries.GetOwnCode();
        int score = PlayerProfile.CalculateWorldScore(level, stars, endless);
        (int favouriteShip, int favouriteSkin) = FavouriteShip.Shown;
        return new PlayerProfile
        {
            Name = ProgressStore.GetPlayerName("---"),
            WorldScore = score,
            EndlessPoints = endless,
            CampaignLevel = level,
            Stars = stars,
            CombatPower = CombatPowerCalculator.GetSavedPower(),
            BestShipPower = Ships.GetPowerLevel(bestShip),
            BestShipMaxPower = Ships.GetLimitLevel(bestShip),
            BestShipIndex = bestShip - 1,
            Id = id,
            CountryCode = country == "unknown" ? "" : country,
            BestScoreDaysTo2020 = (int)(ReferenceDate - UpdateHighestScoreTime(score)).TotalDays,
            WinPercent = MatchRecords.GetSeasonWinPercent(),
            MatchPoints = ProtectedData.Get(SaveKeys.PvpPoints),
            ShipLookDigits = PackDigits(
                GetNumbersUpTo(PlayerLooks.PackedCount).Select(ship => GetShipLook(ship, GameNumbers.SkinsPerShip))
            ),
            CardLevelDigits = PackDigits(
                CardKeys.Select(static card => Math.Min(HighestDigit, ProtectedData.Get(card)))
            ),
            OwnedDroneDigits = (int)PackDigits(
                GetNumbersUpTo(PlayerLooks.PackedCount).Select(static drone => Drones.IsOwned(drone) ? 1 : 0)
            ),
            VipLevel = ProtectedData.Get(SaveKeys.VipLevel),
            ClanName = OwnClan.Name,
            ClanEmblem = OwnClan.Emblem,
            EvolveLevels = [.. GetNumbersUpTo(GameNumbers.ShipCount).Select(PlayerHangar.GetEvolveStage)],
            FavouriteShip = favouriteShip,
            FavouriteShipSkin = favouriteSkin,
            FavouriteWing = EquippedLooks.GetWing(),
            IsSignedIn = id.Length != DeviceIdLength,
            Avatar = Avatars.ChosenAvatar,
            DroneSkins =
            [
                .. GetNumbersUpTo(GameNumbers.DroneCount)
                    .Select(static drone =>
                        FindHighestNumber(SkinsPerDrone, skin => PlayerHangar.IsDroneSkinOwned(drone, skin))
                    ),
            ],
            ExpertItems = [.. ExpertItemRewards.All.Select(static item => Inventory.GetOwnedRarity(item) + 1)],
            PlayerLevel = Inventory.GetProfileLevel(),
            TalentLevels = [.. Talent.All.Select(static talent => talent.Level)],
            LastSeasonTitle = MatchRecords.GetLastSeasonTitle(),
            Captain = PilotManager.GetCaptain(),
            CaptainLevel = PilotManager.GetCaptain() is > 0 and var captain ? PilotManager.GetLevel(captain) : 0,
            FirstCoPilot = PilotManager.GetCoPilot(1),
            SecondCoPilot = PilotManager.GetCoPilot(2),
            NewShipLooks =
            [
                .. GetNumbersUpTo(GameNumbers.ShipCount)
                    .Skip(PlayerLooks.PackedCount)
                    .Select(static ship => GetShipLook(ship, SkinsPerNewShip)),
            ],
            ShipCostumes = [.. GetNumbersUpTo(GameNumbers.ShipCount).Select(PlayerHangar.GetEquippedCostume)],
            BossRushLevel = ProtectedData.Get(SaveKeys.BossRushLevel),
        };
    }

    static IEnumerable<int> GetNumbersUpTo(int count) => Enumerable.Range(1, count);

    /// <summary>Returns the highest number that meets the condition, or 0.</summary>
    static int FindHighestNumber(int max, Func<int, bool> condition) => GetNumbersUpTo(max).LastOrDefault(condition);

    /// <summary>
    /// Returns 0 for a ship that is not owned, 9 for a golden one, otherwise 1 plus the number of its best skin. A ship
    /// without a skin counts as skin 0.
    /// </summary>
    static int GetShipLook(int ship, int skins) =>
        !Ships.IsOwned(ship) ? 0
        : GoldenShipStock.GetShipLevel(ship) > 0 ? PlayerLooks.GoldenLook
        : 1 + FindHighestNumber(skins, skin => Skins.IsOwned(ship, skin));

    /// <summary>Makes the digits one number: 2, 0 and 9 become 209.</summary>
    static long PackDigits(IEnumerable<int> digits) =>
        digits.Aggregate(0L, static (number, digit) => number * 10 + digit);

    /// <summary>
    /// Returns when the player reached the highest score. If the present score is higher than all before, that is now.
    /// For the first score it is unknown: it may have been reached in an older version, which did not store the time.
    /// </summary>
    static DateTime UpdateHighestScoreTime(int score)
    {
        int highest = SaveData.GetInt(HighestScoreKey);
        bool isFirstScore = highest == 0;
        if (isFirstScore)
            Store(UnknownScoreTime);
        else if (score > highest)
            Store(TrustedTime.Instance.UtcNow);
        return PlayerValues.ReadTimestamp(HighestScoreTimeKey, UnknownScoreTime);

        void Store(DateTime time)
        {
            SaveData.SetInt(HighestScoreKey, score);
            PlayerValues.WriteTimestamp(HighestScoreTimeKey, time);
        }
    }
}
