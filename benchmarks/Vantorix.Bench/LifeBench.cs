/*
 * Simulates a career day by day on real game code with a throwaway save folder. Each day, Run sets
 * the clock, lets Visit collect the income from outside battles, and then flies campaign battles
 * through CareerBench.Fly until the day's minutes are used up, calling Spend before each battle
 * and at the end of the day. Progress lives in the game's save data, which all these methods read
 * and change, while the counters in Run cover the days since the last printed row. The simulation
 * ends early when the last campaign level is won.
 */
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
    const double MinutesBetweenBattles = 0.7;
    const int MaxRevives = 2;
    const int FirstLevelWithQuests = 5;
    const int FirstLevelWithPass = 13;
    const int DaysWithGifts = 7;
    const int ReportDays = 10;

    /// <summary>
    /// Average daily income from other modes, cards, gifts and events, from that campaign level on, for half an hour of
    /// play a day.
    /// </summary>
    static readonly (int Level, RewardType Kind, double Amount)[] OtherIncome =
    [
        (1, RewardType.Gold, 5000),
        (1, RewardType.Crystal, 2.4),
        (1, RewardType.NormalChest, 1.2),
        (1, RewardType.EpicChest, 0.3),
        (9, RewardType.DroneTicket, 1),
        (14, RewardType.EpicChest, 0.7),
        (18, RewardType.RandomEvolveStone, 2),
        (20, RewardType.DroneTicket, 2),
        (20, RewardType.Crystal, 1.5),
    ];

    /// <summary>
    /// Daily gold from cards and from modes that pay by campaign level, as a multiple of the reward for the newest
    /// level.
    /// </summary>
    const double OtherGoldFactor = 4;

    /// <summary>
    /// The campaign level from which Spend may buy each ship. Ship numbers start at 1, so ship 4 is
    /// at place 3 and waits for level 9.
    /// </summary>
    static readonly int[] ShipUnlockLevels = [1, 1, 1, 9, 17, 25, 33, 40, 50, 60];

    /// <summary>The date advances during the simulation, because each month has its own battle pass.</summary>
    static readonly DateTime FirstDay = new(2031, 3, 3, 18, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// Read from the save data on each use, so it rises as soon as a victory is stored. It is never
    /// below 2.
    /// </summary>
    static int Level => Math.Max(2, ProtectedData.Get(SaveKeys.CampaignLevel));

    public static void Run(string[] args)
    {
        int ParseNumber(int place, int defaultValue) =>
            args.Length > place ? int.Parse(args[place], CultureInfo.InvariantCulture) : defaultValue;
        BotSkill skill = BotSkill.FindByName(args.ElementAtOrDefault(0) ?? BotSkill.Careful.Name);
        int days = ParseNumber(1, 120);
        int minutes = ParseNumber(2, 30);
        int seed = ParseNumber(3, 1);
        TextWriter output = Console.Out;
        string folder = SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-life").FullName;
        SavedValues.IsReadOnly = true;
        Console.SetOut(TextWriter.Null);
        Console.SetError(TextWriter.Null);
        // The career and the local random numbers start from the same seed. Console output is
        // already muted here, so rows go through the writer kept in output.
        CareerBench.Begin(seed);
        Random chance = new(seed);
        output.WriteLine(
            "won: share of battles; 1st: share of levels won at the first try; max: most tries for a level\nday level battles  won  1st  max  firepower/limit of each ship | talents | drones  combat power  gold per day  gold, crystals and stones left"
        );
        int battles = 0;
        int won = 0;
        int wonAtFirstTry = 0;
        int tries = 0;
        int mostTries = 0;
        int lastReportDay = 0;
        long earned = 0;
        bool hasEnded = false;
        double minutesLeft = 0;
        for (int day = 1; day <= days && !hasEnded; day++)
        {
            DateTime today = FirstDay.AddDays(day - 1);
            // Each pass has its own variable, so the clock stands still at 18:00 UTC on that day,
            // however long the battles take.
            DeviceClock.SystemClock = () => today;
            // Gold is compared around Visit and around each battle, but not around Spend, so
            // earned counts income without subtracting purchases.
            long before = ProtectedData.Get(SaveKeys.Gold);
            Visit(day, minutes, chance);
            earned += ProtectedData.Get(SaveKeys.Gold) - before;
            // If the last battle of a day takes too long, the next day is shorter.
            minutesLeft += CampaignShare * (minutes - MenuMinutes);
            while (minutesLeft > 0 && !hasEnded)
            {
                Spend();
                before = ProtectedData.Get(SaveKeys.Gold);
                BattleStatistics battle = CareerBench.Fly(Level, skill, MaxRevives);
                earned += ProtectedData.Get(SaveKeys.Gold) - before;
                // A battle of 180 seconds uses 3.7 minutes, because the pause between battles
                // counts too. The last battle may push the value below zero.
                minutesLeft = minutesLeft - battle.TotalSeconds / 60 - MinutesBetweenBattles;
                battles = battles + 1;
                // Counts the tries for the current level. Only a victory resets it, so tries
                // continue across days and across printed rows.
                tries = tries + 1;
                mostTries = Math.Max(mostTries, tries);
                if (!battle.IsWon)
                    continue;
                // Compares the level just flown, not Level, which may have moved on with the
                // victory.
                hasEnded = CurrentBattle.Level == GameNumbers.CampaignLevelCount;
                won = won + 1;
                wonAtFirstTry = wonAtFirstTry + (tries == 1 ? 1 : 0);
                tries = 0;
            }
            Spend();
            // Prints on days 1, 3, 7 and 14, on every tenth day, and on the day the campaign ends.
            // On other days the counters keep adding up.
            if (day is not (1 or 3 or 7 or 14) && day % ReportDays > 0 && !hasEnded)
                continue;
            string ships = string.Join(
                ' ',
                Enumerable
                    .Range(1, ShipUnlockLevels.Length)
                    .Where(Ships.IsOwned)
                    .Select(static ship => $"{Ships.GetPowerLevel(ship)}/{Ships.GetLimitLevel(ship)}")
            );
            // The gold per day is divided by the days since the last row: on day 7, after a row on
            // day 3, by 4. Math.Max keeps the share of first tries from dividing by zero when
            // nothing was won.
            output.WriteLine(
                string.Create(
                    CultureInfo.InvariantCulture,
                    $"{day, 3} {Level, 5} {battles, 7} {won / (double)battles, 4:P0} {wonAtFirstTry / (double)Math.Max(1, won), 4:P0} {mostTries, 4}  {ships} | {TalentLevels.CountTrainedLevels()} | {Enumerable.Range(1, 10).Count(Drones.IsOwned)}  {PlayerSession.CombatPower:N0}  {earned / (day - lastReportDay):N0}  {ProtectedData.Get(SaveKeys.Gold):N0} {ProtectedData.Get(SaveKeys.Crystals)} {string.Join('/', Enumerable.Range(1, 10).Select(StoneStock.GetCount))}"
                )
            );
            output.Flush();
            battles = 0;
            won = 0;
            wonAtFirstTry = 0;
            mostTries = 0;
            earned = 0;
            lastReportDay = day;
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Claims everything that is available outside battles.</summary>
    static void Visit(int day, int minutes, Random chance)
    {
        QuestBoard daily = QuestManager.Instance.Daily;
        QuestBoard weekly = QuestManager.Instance.Weekly;
        // Reports progress for things that the simulation does not act out, such as opening the
        // quest page. It must come before the claims below, which depend on it.
        foreach (
            (DailyQuest quest, int done) in new[]
            {
                (DailyQuest.OpenQuests, 1),
                (DailyQuest.OpenChest, 1),
                (DailyQuest.TakeFreeReward, 2),
                (DailyQuest.Upgrade, 2),
                (DailyQuest.PlayMinutes, minutes),
            }
        )
            daily.AddProgress((int)quest, done);
        if (Level >= FirstLevelWithQuests)
        {
            foreach (QuestBoard board in new[] { daily, weekly })
            {
                // Quests are claimed before the chests of the same board, so that whatever they
                // add can still open a chest today.
                for (int quest = 0; quest < board.Table.Quests.Count; quest++)
                    board.TryClaim(quest);
                for (int stage = 0; stage < board.Table.ChestPrizes.Count; stage++)
                {
                    if (board.TryOpenChest(stage))
                        Grant(board.Table.ChestPrizes[stage].Id, board.Table.ChestPrizes[stage].Amount);
                }
            }
            for (int row = 0; row < AchievementManager.Table.Achievements.Count; row++)
            {
                // Several steps of one achievement may be due at once, so this repeats until none
                // is left.
                while (AchievementManager.CanClaim(row))
                    AchievementManager.ClaimNextStep(row);
            }
        }
        // Below level 13 the loop ends at once. The second argument is false in both calls, so one
        // of the two reward tracks is claimed.
        for (int level = 1; level <= BattlePassManager.Levels.Count && Level >= FirstLevelWithPass; level++)
        {
            if (BattlePassManager.CanClaim(level, false))
                BattlePassManager.Claim(level, false);
        }
        // Resets only after claiming, so that progress from yesterday's battles still counted
        // today.
        daily.Reset();
        // True on days 1, 8, 15 and so on.
        if (day % 7 == 1)
            weekly.Reset();
        // The random fraction keeps the average right despite whole amounts: 2.4 becomes 2 on 60%
        // of days and 3 on 40%. Rows of one kind add up, so from level 14 on, epic chests come at
        // 0.3 + 0.7 a day.
        foreach ((int level, RewardType kind, double amount) in OtherIncome.Where(static row => row.Level <= Level))
            Grant(kind, (int)(amount * minutes / 30 + chance.NextDouble()));
        Grant(RewardType.Gold, (int)(OtherGoldFactor * BattleGold.GetLevelGold(Level, Difficulties.Normal, 1)));
        if (day <= DaysWithGifts)
            Grant(RewardType.Crystal, 10);
        // Runs after all grants, so chests received today are opened today. OpenOwned returns null
        // when there is nothing more to open.
        foreach (ChestType kind in Chests.Kinds)
        {
            while (Chests.OpenOwned(kind) != null) { }
        }
    }

    static void Grant(RewardType kind, int amount)
    {
        // Amounts often round down to zero, which must not become a grant.
        if (amount > 0)
            new RewardList().Grant(kind, amount, TransactionSource.DailyQuest);
    }

    /// <summary>
    /// Buys ships, upgrades, talents and drones. Once half of the next ship's price is saved, buys nothing else.
    /// </summary>
    static void Spend()
    {
        // The lowest ship number not yet owned, or 0 when the player has them all.
        int next = Enumerable.Range(1, ShipUnlockLevels.Length).FirstOrDefault(static ship => !Ships.IsOwned(ship));
        if (next > 0 && Level >= ShipUnlockLevels[next - 1])
        {
            Price price = ShipPrices.GetShipPrice(next);
            // TryPay returns null when the payment fails. At a price of 10,000 gold, a player with
            // 5,001 then stops spending here, while one with 5,000 goes on to the upgrades.
            if (Purchase.TryPay(price, PaymentPurpose.NewShip) != null)
                Ships.Unlock(next);
            else if (price.Gold > 0 && 2 * ProtectedData.Get(SaveKeys.Gold) > price.Gold)
                return;
        }
        // New players do not discover the hangar earlier.
        if (Level >= CareerBench.FirstLevelWithHangar)
            CareerBench.VisitHangar();
        // A successful fusion can make new upgrades possible, so the hangar is visited again after
        // each one. The loop ends when no fusion is suggested or one yields nothing.
        while (
            StoneGuide.SuggestedFusion.Kind is > 0 and var kind
            && StoneFusion.Fuse(kind, StoneFusion.IsShipLuckFree(kind), withTicket: false, withPiece: false) > 0
        )
            CareerBench.VisitHangar();
        // The profile level limits the number of trained levels. It is checked first, so nothing
        // is paid once the limit is reached; the payment's token is then needed to raise the
        // talent.
        while (
            TalentLevels.CountTrainedLevels() < Inventory.GetProfileLevel()
            && Purchase.TryPay(new(TalentLevels.GetTrainingGold()), PaymentPurpose.Talent) is { } token
        )
            TalentLevels.Raise(TalentScreen.PickTalent(), TalentSource.Spin, token);
        // Stops at the first drone that is not offered yet, so later ones are not looked at.
        for (int drone = 1; drone <= 10 && Drones.IsOffered(drone); drone++)
        {
            if (
                !Drones.IsOwned(drone)
                && Purchase.TryPay(Drones.GetPrice(drone, inPieces: false), PaymentPurpose.DroneUpgrade) != null
            )
                PlayerHangar.SetDroneOwned(drone);
        }
        CombatPowerCalculator.Recalculate(saveToCloud: false);
    }
}
