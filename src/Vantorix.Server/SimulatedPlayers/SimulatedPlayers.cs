namespace Vantorix.Server;

/// <summary>
/// A few hundred simulated players, so that no leaderboard, league, search or clan is ever empty. All features share
/// them.
/// </summary>
public sealed class SimulatedPlayers
{
    const int Count = 300;
    const int MaxLevel = 180;
    const int MaxShipPower = 30;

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

    /// <summary>Creates a player whose numbers fit together, as those of a real one do.</summary>
    static SimulatedPlayer CreatePlayer(int number, Random random, string[] names)
    {
        // Match levels that bring no title yet.
        const int LevelsWithoutTitle = 9;
        double skill = 1 - (number + 0.5) / Count;
        // Most players are beginners, and few have reached the last level.
        int level = Math.Clamp((int)(MaxLevel * Math.Pow(skill, 1.8)) + 1, 1, MaxLevel);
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
                CombatPower = 40_000 + level * 4_400 + power * 100 + random.Next(9_000),
                BestShipPower = power,
                BestShipMaxPower = Math.Min(MaxShipPower, power + 2),
                BestShipIndex = shipCount - 1,
                WinPercent = 30 + (int)(45 * skill) + random.Next(-5, 6),
                CountryCode = Countries[random.Next(Countries.Length)],
                BestScoreDaysTo2020 = -random.Next(1500, 2400),
                MatchPoints = SimulatedPlayer.GetFinalSeasonPoints(skill) + random.Next(60),
                LastSeasonTitle = Math.Max(
                    0,
                    MatchPointLevels.GetLevel(SimulatedPlayer.GetFinalSeasonPoints(skill)) - LevelsWithoutTitle
                ),
                ShipLookDigits = CreateShipLooks(random, shipCount, level),
                CardLevelDigits = 0,
                // One digit for each drone: 1 if he owns it.
                OwnedDroneDigits = int.Parse(
                    new string('1', Math.Clamp(level / 20, 0, 9)).PadRight(10, '0'),
                    System.Globalization.CultureInfo.InvariantCulture
                ),
                VipLevel = random.NextDouble() < 0.2 ? random.Next(1, 6) : 0,
                FavouriteShip = shipCount,
                Avatar = random.Next(1, 17),
                BossRushLevel = level / 2,
            },
        };
        FillCard(player);
        return player;
    }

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

    /// <summary>Fills in the rest of the card, most of which grows with the player's level.</summary>
    static void FillCard(SimulatedPlayer player)
    {
        const int MaxTalentLevel = 12;
        const int MaxLastTalentLevel = 4;

        // Campaign levels from which players have pilots, expert items and evolved ships.
        const int FirstPilot = 22;
        const int FirstExpert = 28;
        const int FirstEvolved = 60;

        const int Pilots = 30;
        const int Wings = 17;

        // His favourite is one of his newest ships.
        const int FavouriteCandidates = 6;
        PlayerCard card = player.Card;
        // Returns a whole number from 0 to below the limit. The factor is there because GetStableRandom can return 1.
        int Pick(string what, int below, int turn = 0) => (int)(player.GetStableRandom(what, turn) * 0.999 * below);
        int talentLevel = (int)(0.64 * Math.Sqrt(card.CampaignLevel));
        for (int i = 0; i < card.TalentLevels.Length; i++)
        {
            bool isLast = i == card.TalentLevels.Length - 1;
            int maxLevel = isLast ? MaxLastTalentLevel : MaxTalentLevel;
            card.TalentLevels[i] = Math.Clamp(talentLevel + Pick("talent", 3, i) - 1, 0, maxLevel);
        }
        card.PlayerLevel = card.TalentLevels.Sum() + Pick("more", 9);
        if (card.CampaignLevel >= FirstExpert)
        {
            for (int i = 0; i < card.ExpertItems.Length; i++)
            {
                bool isOwned = Pick("expert", MaxLevel, i) < card.CampaignLevel;
                card.ExpertItems[i] = isOwned ? 1 + Pick("rarity", 1 + card.CampaignLevel / 50, i) : 0;
            }
        }
        if (card.CampaignLevel >= FirstEvolved)
        {
            for (int i = 0; i <= card.BestShipIndex; i++)
                card.EvolveLevels[i] = Pick("evolved", 1 + card.CampaignLevel / 45, i);
        }
        card.FavouriteShip -= Pick("favourite", Math.Min(card.FavouriteShip, FavouriteCandidates));
        card.FavouriteShipSkin = GetDigit(card.FavouriteShip, card.ShipLookDigits) - 1;
        card.FavouriteWing = 1 + (card.CampaignLevel >= FirstExpert ? Pick("wings", Wings) : 0);
        if (card.CampaignLevel >= FirstPilot)
        {
            card.Captain = 1 + Pick("pilot", Pilots);
            card.CaptainLevel = Math.Clamp(card.CampaignLevel / 9, 1, 20);
            card.FirstCoPilot = card.CampaignLevel >= FirstEvolved ? 1 + Pick("second", Pilots) : 0;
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
