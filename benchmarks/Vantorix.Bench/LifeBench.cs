using System.Globalization;
using Vantorix.Game;

/// <summary>
/// Simulates months of a player's progress: ./bench life [SKILL] [DAYS] [MINUTES] [SEED]
/// Each day, the player spends three fifths of the minutes on the newest campaign level, with at most two revives per
/// battle, and spends the earnings on upgrades. Income from everything else is approximated by the averages below.
/// </summary>
static class LifeBench
{
    const double MenuMinutes = 3;
    const double CampaignShare = 0.6;
    const double BetweenBattles = 0.7;
    const int MaxRevives = 2;
    const int FirstWithQuests = 5;
    const int FirstWithPass = 13;
    const int WeekOfGifts = 7;
    const int ReportDays = 10;

    /// <summary>
    /// Average daily income from other modes, cards, gifts and events, from that campaign level on, for half an hour of
    /// play a day.
    /// </summary>
    static readonly (int Level, TypeRewardAll Kind, double Amount)[] OtherIncome =
    [
        (1, TypeRewardAll.GOLD, 5000),
        (1, TypeRewardAll.CRYSTAL, 2.4),
        (1, TypeRewardAll.NORMAL_CHEST, 1.2),
        (1, TypeRewardAll.EPIC_CHEST, 0.3),
        (9, TypeRewardAll.TICKET_MINISHIP, 1),
        (14, TypeRewardAll.EPIC_CHEST, 0.7),
        (18, TypeRewardAll.RANDOM_EVOLVE_STONE, 2),
        (20, TypeRewardAll.TICKET_MINISHIP, 2),
        (20, TypeRewardAll.CRYSTAL, 1.5),
    ];

    /// <summary>
    /// Daily gold from cards and from modes that pay by campaign level, as a multiple of the reward for the newest
    /// level.
    /// </summary>
    const double OtherGoldFactor = 4;

    static readonly int[] ShipUnlockLevels = [1, 1, 1, 9, 17, 25, 33, 40, 50, 60];

    /// <summary>The date advances during the simulation, because each month has its own battle pass.</summary>
    static readonly DateTime FirstDay = new(2031, 3, 3, 18, 0, 0, DateTimeKind.Utc);

    static int Level => Math.Max(2, DecodeData.Get(SaveKeys.LEVEL));

    public static void Run(string[] words)
    {
        int Number(int place, int usual) =>
            words.Length > place ? int.Parse(words[place], CultureInfo.InvariantCulture) : usual;
        BotSkill skill = BotSkill.Find(words.ElementAtOrDefault(0) ?? BotSkill.Careful.Name);
        int days = Number(1, 120);
        int minutes = Number(2, 30);
        int seed = Number(3, 1);
        TextWriter output = Console.Out;
        string folder = Prefs.Folder = Directory.CreateTempSubdirectory("vantorix-life").FullName;
        Prefs.IsReadOnly = true;
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        CareerBench.Begin(seed);
        Random chance = new(seed);
        output.WriteLine(
            "won: share of battles; 1st: share of levels won at the first try; max: most tries for a level\nday level battles  won  1st  max  firepower/limit of each ship | talents | drones  combat power  gold per day  gold, crystals and stones left"
        );
        int battles = 0;
        int won = 0;
        int first = 0;
        int tries = 0;
        int most = 0;
        int told = 0;
        long earned = 0;
        bool hasEnded = false;
        double left = 0;
        for (int day = 1; day <= days && !hasEnded; day++)
        {
            DateTime today = FirstDay.AddDays(day - 1);
            DeviceClock.SystemClock = () => today;
            long before = DecodeData.Get(SaveKeys.GOLD);
            Visit(day, minutes, chance);
            earned += DecodeData.Get(SaveKeys.GOLD) - before;
            // If the last battle of a day takes too long, the next day is shorter.
            left += CampaignShare * (minutes - MenuMinutes);
            while (left > 0 && !hasEnded)
            {
                Spend();
                before = DecodeData.Get(SaveKeys.GOLD);
                BattleStatistics battle = CareerBench.Fly(Level, skill, MaxRevives);
                earned += DecodeData.Get(SaveKeys.GOLD) - before;
                left = left - battle.TotalSeconds / 60 - BetweenBattles;
                battles = battles + 1;
                tries = tries + 1;
                most = Math.Max(most, tries);
                if (!battle.IsWon)
                    continue;
                hasEnded = GameManager.levelScene == GameNumbers.MAX_LEVEL;
                won = won + 1;
                first = first + (tries == 1 ? 1 : 0);
                tries = 0;
            }
            Spend();
            if (day is not (1 or 3 or 7 or 14) && day % ReportDays > 0 && !hasEnded)
                continue;
            string ships = string.Join(
                ' ',
                Enumerable
                    .Range(1, ShipUnlockLevels.Length)
                    .Where(Ships.IsOwned)
                    .Select(static ship => $"{Ships.Power(ship)}/{Ships.Limit(ship)}")
            );
            output.WriteLine(
                string.Create(
                    CultureInfo.InvariantCulture,
                    $"{day, 3} {Level, 5} {battles, 7} {won / (double)battles, 4:P0} {first / (double)Math.Max(1, won), 4:P0} {most, 4}  {ships} | {ItemManager.GetTalentUpgraded()} | {Enumerable.Range(1, 10).Count(Drones.IsOwned)}  {ItemManager.combatPower:N0}  {earned / (day - told):N0}  {DecodeData.Get(SaveKeys.GOLD):N0} {DecodeData.Get(SaveKeys.CRYSTAl)} {string.Join('/', Enumerable.Range(1, 10).Select(ItemManager.GetEvolveStone))}"
                )
            );
            output.Flush();
            battles = 0;
            won = 0;
            first = 0;
            most = 0;
            earned = 0;
            told = day;
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Claims everything that is available outside battles.</summary>
    static void Visit(int day, int minutes, Random chance)
    {
        QuestBoard daily = NewQuestManager.instance.Daily;
        QuestBoard weekly = NewQuestManager.instance.Weekly;
        foreach (
            (int quest, int done) in new[]
            {
                (NewQuestManager.OpenQuests, 1),
                (NewQuestManager.OpenChest, 1),
                (NewQuestManager.WatchVideo, 2),
                (NewQuestManager.Upgrade, 2),
                (NewQuestManager.PlayMinutes, minutes),
            }
        )
            daily.AddProgress(quest, done);
        if (Level >= FirstWithQuests)
        {
            foreach (QuestBoard board in new[] { daily, weekly })
            {
                for (int quest = 0; quest < board.Table.listQuest.Count; quest++)
                    board.TryClaim(quest);
                for (int stage = 0; stage < board.Table.rewardStage.Count; stage++)
                {
                    if (board.TryOpen(stage))
                        Grant(board.Table.rewardStage[stage].Id, board.Table.rewardStage[stage].Amount);
                }
            }
            for (int row = 0; row < AchievementManager.Table.list.Count; row++)
            {
                while (AchievementManager.CanClaim(row))
                    AchievementManager.Claim(row);
            }
        }
        for (int level = 0; level < BattlePassManager.Levels.Count && Level >= FirstWithPass; level++)
        {
            if (BattlePassManager.CanClaim(level, false))
                BattlePassManager.Claim(level, false);
        }
        daily.Reset();
        if (day % 7 == 1)
            weekly.Reset();
        foreach ((int level, TypeRewardAll kind, double amount) in OtherIncome.Where(static row => row.Level <= Level))
            Grant(kind, (int)(amount * minutes / 30 + chance.NextDouble()));
        Grant(TypeRewardAll.GOLD, (int)(OtherGoldFactor * EndGameGoldManager.LevelToGoldReward(Level, 0, 1)));
        if (day <= WeekOfGifts)
            Grant(TypeRewardAll.CRYSTAL, 10);
        foreach (TypeChest kind in Chests.Kinds)
        {
            while (Chests.OpenOwned(kind) != null) { }
        }
    }

    static void Grant(TypeRewardAll kind, int amount)
    {
        if (amount > 0)
            new RewardList().Grant(kind, amount, TransactionSource.DailyQuest);
    }

    /// <summary>
    /// Buys ships, upgrades, talents and drones. Once half of the next ship's price is saved, buys nothing else.
    /// </summary>
    static void Spend()
    {
        int next = Enumerable.Range(1, ShipUnlockLevels.Length).FirstOrDefault(static ship => !Ships.IsOwned(ship));
        if (next > 0 && Level >= ShipUnlockLevels[next - 1])
        {
            Price price = ShipPrices.Ship(next);
            if (Purchase.TryPay(price, PaymentPurpose.Ship) != null)
                Ships.Own(next);
            else if (price.Gold > 0 && 2 * DecodeData.Get(SaveKeys.GOLD) > price.Gold)
                return;
        }
        // New players do not discover the hangar earlier.
        if (Level >= CareerBench.FirstWithHangar)
            CareerBench.VisitHangar();
        while (
            StoneGuide.Fusion.Kind is > 0 and var kind
            && StoneFusion.Fuse(kind, StoneFusion.IsShipFree(kind), ticket: false, piece: false) > 0
        )
            CareerBench.VisitHangar();
        while (
            ItemManager.GetTalentUpgraded() < Inventory.GetUserProfileLevel()
            && Purchase.TryPay(new(ItemManager.GetTalentUpgradeCost()), PaymentPurpose.Talent) is { } token
        )
            ItemManager.AddTalentLevel((TalentID)TalentManager.GetRandomTalent(), TalentSource.Spin, token);
        for (int drone = 1; drone <= 10 && Drones.IsOffered(drone); drone++)
        {
            if (
                !Drones.IsOwned(drone)
                && Purchase.TryPay(Drones.Cost(drone, inPieces: false), PaymentPurpose.Drone) != null
            )
                ItemManager.SetMiniShip(drone);
        }
        ItemManager.UpdateCP(false, false);
    }
}
