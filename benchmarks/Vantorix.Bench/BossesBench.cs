using System.Globalization;
using Vantorix.Game;

/// <summary>
/// Measures how many seconds each campaign boss lasts on its three difficulties, and how many ships it costs a careful
/// player with typical equipment: ./bench bosses [FROM-TO] [FIGHTS] [DIFFICULTIES]
/// The figure before the slash is for the best ship at full power, the one after it for an average ship that arrives
/// weak. Lost ships are always revived, so that hard bosses yield a time as well.
/// </summary>
static class BossesBench
{
    const int MaxFrames = 15 * 60 * 60;
    const int BasePowerLimit = 7;
    const int WeakPower = 4;

    public static void Run(string[] args)
    {
        string[] span = (args.ElementAtOrDefault(0) ?? "1-45").Split('-');
        int fights = int.Parse(args.ElementAtOrDefault(1) ?? "2", CultureInfo.InvariantCulture);
        int tiers = int.Parse(args.ElementAtOrDefault(2) ?? $"{Difficulties.Count}", CultureInfo.InvariantCulture);
        TextWriter output = Console.Out;
        SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-bosses").FullName;
        SavedValues.IsReadOnly = true;
        output.WriteLine(
            "boss      I      II     III seconds        I      II     III ships lost   damage rate on I, 1 is as designed   ships lost to"
        );
        for (
            int boss = int.Parse(span[0], CultureInfo.InvariantCulture);
            boss <= int.Parse(span[^1], CultureInfo.InvariantCulture);
            boss++
        )
        {
            // The game's own output would clutter the table.
            Console.SetOut(TextWriter.Null);
            Console.SetError(TextWriter.Null);
            BattleStatistics[][] all =
            [
                .. Enumerable
                    .Range(Difficulties.Normal, tiers)
                    .Select(tier => Enumerable.Range(0, 2 * fights).Select(seed => Fight(boss, tier, seed)).ToArray()),
            ];
            Console.SetOut(output);
            output.WriteLine(
                string.Create(
                    CultureInfo.InvariantCulture,
                    $"{boss, 4} {FormatRow(all, static fight => fight.BossSeconds, "0")}          {FormatRow(all, static fight => fight.Deaths.Count, "0.0")}     {FormatAverage(all[0], 0, static fight => fight.RelativeBossDamageRate, "0.0")}/{FormatAverage(all[0], 1, static fight => fight.RelativeBossDamageRate, "0.0")}   {ListCauses(all)}"
                )
            );
        }
        Directory.Delete(SavedValues.Folder, recursive: true);
    }

    /// <summary>Lists what the boss was doing when ships were lost, most frequent first.</summary>
    static string ListCauses(BattleStatistics[][] fights) =>
        string.Join(
            ' ',
            fights
                .SelectMany(static tier => tier.SelectMany(static fight => fight.Deaths))
                .GroupBy(static cause => cause[(cause.IndexOfAny(['P', 't']) is var at and >= 0 ? at : 0)..])
                .OrderByDescending(static same => same.Count())
                .Take(6)
                .Select(static same => $"{same.Key}:{same.Count()}")
        );

    static string FormatRow(BattleStatistics[][] fights, Func<BattleStatistics, double> selector, string format) =>
        string.Join(
            ' ',
            fights.Select(tier =>
                $"{FormatAverage(tier, 0, selector, format)}/{FormatAverage(tier, 1, selector, format)}".PadLeft(7)
            )
        );

    static string FormatAverage(
        BattleStatistics[] fights,
        int first,
        Func<BattleStatistics, double> selector,
        string format
    ) =>
        fights
            .Where((_, number) => number % 2 == first)
            .Average(selector)
            .ToString(format, CultureInfo.InvariantCulture);

    static BattleStatistics Fight(int boss, int tier, int seed)
    {
        string folder = SavedValues.Folder;
        World.Reset();
        SavedValues.Folder = Directory.CreateDirectory(Path.Combine(folder, $"{boss}-{tier}-{seed}")).FullName;
        SaveData.OpenWithoutBoot();
        TypicalPlayers.SetUpPlayer(4 * boss);
        ProtectedData.Set(SaveKeys.CampaignLevel, 4 * boss);
        GameStart.RegisterAll();
        GameRandom.Seed(seed);
        int[] best =
        [
            .. Enumerable.Range(1, GameNumbers.ShipCount).Where(Ships.IsOwned).OrderByDescending(Ships.GetPowerLevel),
        ];
        bool isWeak = seed % 2 == 1;
        int ship = best[isWeak ? best.Length / 2 : 0];
        new DevBattle
        {
            Level = 4 * boss,
            Difficulty = tier,
            Wave = int.MaxValue,
            Ship = ship,
            Power = isWeak ? WeakPower : BasePowerLimit + Ships.GetLimitLevel(ship),
            HasBot = true,
            BotSkillName = BotSkill.Careful.Name,
        }.Start();
        BattleStatistics statistics = new();
        for (int frame = 0; frame < MaxFrames && !statistics.IsOver; frame++)
        {
            // There is no battle before the first frame.
            if (BattleManager.HasInstance)
                BattleManager.Instance.Revives.OffersMade = 0;
            World.RunFrame();
            statistics.AddUpdate();
        }
        SavedValues.Folder = folder;
        return statistics;
    }
}
