using System.Globalization;

namespace Vantorix.Tests;

/// <summary>A bot flies a whole run of the roguelite mode with each weapon. Its progress is compared with a record.</summary>
[Trait("Category", "Recorded")]
public sealed class RecordedRunTests : GameTest
{
    const int PlayerLevel = 40;

    static UniverseXManager Mode => UniverseXManager.Instance;

    public static TheoryData<int> WeaponNumbers => [.. Enumerable.Range(1, UniverseXWeapons.Count)];

    /// <summary>
    /// With the talents of a player who has just unlocked the weapon, but a ship that cannot be lost. So the bot meets all
    /// waves and learns many skills.
    /// </summary>
    [SameMathTheory, MemberData(nameof(WeaponNumbers))]
    public void Bot_flies_a_run_as_recorded(int weapon)
    {
        const int Minutes = 10;
        Record.BeginGame(PlayerLevel);
        Mode.PrepareHub();
        LearnTalentsUpTo(UniverseXTalentTree.GetWeaponRow(weapon));
        Mode.Weapons.SetEquipped(weapon);
        Mode.LoadRun(chapter: 1 + (weapon - 1) * UniverseXManager.ChapterCount / UniverseXWeapons.Count);
        for (int second = 0; second < 10 && !PlayerShip.HasInstance; second++)
            TestServer.RunSteadily(1);
        UniverseXShipStats.Instance.IsImmortal = true;
        PlayerBot.SetEnabled(true).Skill = BotSkill.Careful;
        List<string> lines = [];
        for (int minute = 1; minute <= Minutes && !BattleManager.HasEnded; minute++)
        {
            // A single random number more or less only changes the run until the next line.
            GameRandom.Seed(minute);
            TestServer.RunSteadily(60);
            lines.Add(string.Join(Record.Separator, Describe(minute)));
        }
        Record record = new("runs");
        record.Add(GetFileName(weapon), lines);
        record.CheckLeftovers(Enumerable.Range(1, UniverseXWeapons.Count).Select(GetFileName));
        record.AssertUnchanged();
    }

    static string GetFileName(int weapon) => $"weapon {weapon}";

    static void LearnTalentsUpTo(int row)
    {
        const int Enough = 1_000_000;
        Rewards.Grant(RewardType.UniverseXCoin, Enough, TransactionSource.UniX_Test, null);
        Rewards.Grant(RewardType.UniverseXSapphire, Enough, TransactionSource.UniX_Test, null);
        foreach (UniverseXTalent talent in UniverseXTalentTree.All.Where(talent => talent.Row <= row))
            UniverseXTalentTree.TryLearn(talent);
    }

    static IEnumerable<string> Describe(int minute) =>
        [
            $"minute {minute}",
            $"wave {Mode.Run.CurrentWave}",
            $"{Battlefield.TotalKills} kills",
            string.Create(CultureInfo.InvariantCulture, $"{Battlefield.TotalDamage:0} damage"),
            .. UniverseXSkillManager
                .Instance!.PlayerSkills.Prepend(UniverseXSkillManager.Instance.Weapon)
                .Select(static skill => $"{skill.CardData.Name} {skill.SkillLevel}"),
            "screen: " + string.Join(' ', ScreenText.ReadRows(UniverseXRunScreen.Instance!.Transform)),
        ];
}
