namespace Vantorix.Server;

/// <summary>
/// A few hundred simulated players, so that no leaderboard, league, search or clan is ever empty. All features share
/// them.
/// </summary>
public sealed class SimulatedPlayers
{
    const int Count = 300;
    const int MaxLevel = CampaignLevels.Count;
    const int MaxShipPower = 30;

    // Campaign levels from which players have pilots, expert items and evolved ships.
    const int PilotUnlockLevel = 22;
    const int ExpertItemUnlockLevel = 28;
    const int EvolveUnlockLevel = 60;

    /// <summary>Number of ships that everybody has from the beginning.</summary>
    const int FirstShipCount = 3;

    /// <summary>Number of ships that a card describes, each by one digit of a long number.</summary>
    const int ShipDigits = 10;

    /// <summary>Campaign levels that unlock ships 4 to 10.</summary>
    static readonly int[] ShipUnlockLevels = [9, 17, 25, 33, 40, 50, 60];

    static readonly string[] Countries =
    [
        "us",
        "vn",
        "de",
        "br",
        "jp",
        "id",
        "tr",
        "ru",
        "th",
        "fr",
        "es",
        "it",
        "kr",
        "mx",
        "in",
        "gb",
    ];

    readonly Dictionary<string, SimulatedPlayer> byId;
    DateTime pointsUpdatedAt;

    public SimulatedPlayers(ServerOptions options)
    {
        Random random = new(options.SimulatedPlayerSeed);
        string[] names = ReadNames();
        random.Shuffle(names);
        All = [.. Enumerable.Range(0, Count).Select(number => CreatePlayer(number, random, names))];
        byId = All.ToDictionary(static player => player.Id);
    }

    /// <summary>Strongest first.</summary>
    public IReadOnlyList<SimulatedPlayer> All { get; }

    public SimulatedPlayer? Find(string id) => byId.GetValueOrDefault(id);

    /// <summary>Returns players near this campaign level, always the same ones for the same occasion.</summary>
    public IEnumerable<SimulatedPlayer> FindNear(int level, int count, string occasion)
    {
        const int Tolerance = 25;
        return All.OrderBy(player =>
                Math.Abs(player.Card.CampaignLevel - level) + Tolerance * player.GetStableRandom(occasion)
            )
            .Take(count);
    }

    /// <summary>
    /// Updates the match points on their cards once an hour. They grow through the season, as those of real players do.
    /// </summary>
    public void UpdateSeasonPoints(MatchSeason season, DateTime now)
    {
        bool isSameHour = now.Date == pointsUpdatedAt.Date && now.Hour == pointsUpdatedAt.Hour;
        if (isSameHour)
            return;
        pointsUpdatedAt = now;
        foreach (SimulatedPlayer player in All)
            player.Card.MatchPoints = player.GetSeasonPoints(now, season);
    }

    static string[] ReadNames()
    {
        using StreamReader text = new(typeof(SimulatedPlayers).Assembly.GetManifestResourceStream("Names.txt")!);
        return text.ReadToEnd().Split((char[])[' ', '\n'], StringSplitOptions.RemoveEmptyEntries);
    }

    /// <summary>
    /// Creates a player whose numbers fit together, as those of a real one do. Changing how often this uses
    /// <paramref name="random"/> would change all players that are created after him, so new values should come from
    /// <see cref="SimulatedPlayer.GetStableRandom"/> instead.
    /// </summary>
    /// <param name="number">0 is the strongest player.</param>
    static SimulatedPlayer CreatePlayer(int number, Random random, string[] names)
    {
        double skill = 1 - (number + 0.5) / Count;
        int level = GetCampaignLevel(skill);
        // Each level brings one to three stars.
        int stars = level + (int)(level * 2 * skill * (0.6 + 0.4 * random.NextDouble()));
        int endless = (int)(level * 10 * (0.3 + 0.7 * random.NextDouble()));
        int shipCount = FirstShipCount + ShipUnlockLevels.Count(unlockLevel => level >= unlockLevel);
        int power = Math.Clamp(level / 5 + random.Next(3), 1, MaxShipPower);
        SimulatedPlayer player = new()
        {
            Number = number,
            Skill = skill,
            Card = new PlayerCard
            {
                Id = SimulatedPlayer.CreateId(number),
                Name = CreateName(random, names, number),
                WorldScore = PlayerProfile.CalculateWorldScore(level, stars, endless),
                EndlessPoints = endless,
                CampaignLevel = level,
                Stars = stars,
                CombatPower = EstimateCombatPower(level, power) + random.Next(9_000),
                BestShipPower = power,
                BestShipMaxPower = Math.Min(MaxShipPower, power + 2),
                BestShipIndex = shipCount - 1,
                WinPercent = 30 + (int)(45 * skill) + random.Next(-5, 6),
                CountryCode = Countries[random.Next(Countries.Length)],
                BestScoreDaysTo2020 = -random.Next(1500, 2400),
                MatchPoints = SimulatedPlayer.GetFinalSeasonPoints(skill) + random.Next(60),
                LastSeasonTitle = GetSeasonTitle(SimulatedPlayer.GetFinalSeasonPoints(skill)),
                ShipLookDigits = CreateShipLooks(random, shipCount, level),
                CardLevelDigits = 0,
                OwnedDroneDigits = CreateDroneDigits(droneCount: Math.Clamp(level / 20, 0, 9)),
                VipLevel = random.NextDouble() < 0.2 ? random.Next(1, 6) : 0,
                FavouriteShip = shipCount,
                Avatar = random.Next(1, 17),
                BossRushLevel = level / 2,
            },
        };
        AddCardDetails(player);
        return player;
    }

    /// <summary>
    /// Returns the campaign level that suits a skill. Most players are beginners: half of them are below level 55, and
    /// hardly anybody has reached the last one.
    /// </summary>
    static int GetCampaignLevel(double skill) => Math.Clamp((int)(MaxLevel * Math.Pow(skill, 1.8)) + 1, 1, MaxLevel);

    /// <summary>Returns about the power that real players have at this level: 44,500 to 835,000.</summary>
    static int EstimateCombatPower(int level, int shipPower) => 40_000 + level * 4_400 + shipPower * 100;

    /// <summary>Returns the number of the title for a season's match points, or 0 for none.</summary>
    static int GetSeasonTitle(int matchPoints)
    {
        const int LevelsWithoutTitle = 9;
        return Math.Max(0, MatchPointLevels.GetLevel(matchPoints) - LevelsWithoutTitle);
    }

    /// <summary>Returns ten digits, one for each drone: 1 if he owns it, otherwise 0.</summary>
    static int CreateDroneDigits(int droneCount) =>
        int.Parse(new string('1', droneCount).PadRight(10, '0'), System.Globalization.CultureInfo.InvariantCulture);

    /// <summary>
    /// Returns one digit for each ship: 0 if he does not own it, otherwise 1 plus the number of its best skin.
    /// </summary>
    static long CreateShipLooks(Random random, int shipCount, int level)
    {
        int skinCount = Math.Clamp(level / 30, 1, 6);
        long digits = 0;
        for (int ship = 1; ship <= ShipDigits; ship++)
            digits = 10 * digits + (ship <= shipCount ? 1 + random.Next(skinCount) : 0);
        return digits;
    }

    /// <summary>Adds what the player owns to his card. Most of it grows with his level.</summary>
    static void AddCardDetails(SimulatedPlayer player)
    {
        const int MaxTalentLevel = 12;
        const int MaxLastTalentLevel = 4;
        const int PilotCount = 30;
        const int WingCount = 17;

        // His favourite is one of his newest ships.
        const int FavouriteCandidates = 6;
        PlayerCard card = player.Card;
        // Returns a whole number from 0 to below the limit. The factor is there because GetStableRandom can return 1.
        int Pick(string what, int below, int turn = 0) => (int)(player.GetStableRandom(what, turn) * 0.999 * below);
        // 2 at campaign level 10, and 8 at the last one.
        int talentLevel = (int)(0.64 * Math.Sqrt(card.CampaignLevel));
        for (int i = 0; i < card.TalentLevels.Length; i++)
        {
            bool isLast = i == card.TalentLevels.Length - 1;
            int maxLevel = isLast ? MaxLastTalentLevel : MaxTalentLevel;
            card.TalentLevels[i] = Math.Clamp(talentLevel + Pick("talent", 3, i) - 1, 0, maxLevel);
        }
        card.PlayerLevel = card.TalentLevels.Sum() + Pick("more", 9);
        if (card.CampaignLevel >= ExpertItemUnlockLevel)
        {
            for (int i = 0; i < card.ExpertItems.Length; i++)
            {
                bool isOwned = Pick("expert", MaxLevel, i) < card.CampaignLevel;
                card.ExpertItems[i] = isOwned ? 1 + Pick("rarity", 1 + card.CampaignLevel / 50, i) : 0;
            }
        }
        if (card.CampaignLevel >= EvolveUnlockLevel)
        {
            for (int i = 0; i <= card.BestShipIndex; i++)
                card.EvolveLevels[i] = Pick("evolved", 1 + card.CampaignLevel / 45, i);
        }
        card.FavouriteShip -= Pick("favourite", Math.Min(card.FavouriteShip, FavouriteCandidates));
        card.FavouriteShipSkin = GetDigit(card.FavouriteShip, card.ShipLookDigits) - 1;
        card.FavouriteWing = 1 + (card.CampaignLevel >= ExpertItemUnlockLevel ? Pick("wings", WingCount) : 0);
        if (card.CampaignLevel >= PilotUnlockLevel)
        {
            card.Captain = 1 + Pick("pilot", PilotCount);
            card.CaptainLevel = Math.Clamp(card.CampaignLevel / 9, 1, 20);
            card.FirstCoPilot = card.CampaignLevel >= EvolveUnlockLevel ? 1 + Pick("second", PilotCount) : 0;
        }
    }

    /// <summary>Returns the digit that stands for a ship, as written by <see cref="CreateShipLooks"/>.</summary>
    static int GetDigit(int ship, long digits)
    {
        long digitsUpToShip = digits / (long)Math.Pow(10, ShipDigits - ship);
        return (int)(digitsUpToShip % 10);
    }

    /// <summary>Varies the spelling of names, as real players do.</summary>
    static string CreateName(Random random, string[] names, int number)
    {
        string name = names[number % names.Length];
        string other = names[random.Next(names.Length)];
        return random.Next(7) switch
        {
            0 => name.ToLowerInvariant() + random.Next(10, 100),
            1 => name + other,
            2 => name + "_" + other.ToLowerInvariant(),
            3 => name.ToUpperInvariant(),
            _ => number < names.Length ? name : name + " " + other[0],
        };
    }
}
