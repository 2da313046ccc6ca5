using System.Globalization;

namespace Vantorix.Game;

/// <summary>The pilots, their skills and the squads that they form, from data/Tables/Pilots.txt.</summary>
static class PilotBook
{
    const string File = "Tables/Pilots";
    const int MaxLevel = 20;
    const int SquadSize = 3;

    /// <param name="Skills">The higher the rank of a skill, the higher its bonus.</param>
    public sealed record Pilot(string Name, (PilotSkill Skill, int Rank)[] Skills);

    /// <param name="Price">In crystals.</param>
    /// <param name="Members">The numbers of the pilots.</param>
    public sealed record Squad(PilotSquad Id, int Price, int[] Members);

    /// <summary>The bonuses of each skill at the first and the last level, by rank.</summary>
    static readonly Dictionary<PilotSkill, (float First, float Last)[]> SkillTable = [];
    static readonly List<Pilot> PilotTable = [];
    static readonly List<Squad> SquadTable = [];

    static PilotBook() => DataTable.Read(File, ReadLine);

    public static int PilotCount => PilotTable.Count;

    /// <summary>Pilots are numbered from 1.</summary>
    public static Pilot GetPilot(int pilot) => PilotTable[pilot - 1];

    public static Squad GetSquad(PilotSquad squad) => SquadTable[(int)squad - 1];

    public static IReadOnlyList<Squad> Squads => SquadTable;

    public static Sprite LoadPortrait(int pilot) => Sprite.Load($"pilots/pilot-{pilot:00}");

    /// <summary>Returns the bonus from a skill of this rank, for a pilot of this level.</summary>
    public static float GetSkillBonus(PilotSkill skill, int rank, int level)
    {
        (float first, float last) = SkillTable[skill][rank - 1];
        return first + (last - first) * (level - 1) / (MaxLevel - 1);
    }

    /// <summary>Returns the key of the skill's text. These keys count from 1, unlike the values of the enum.</summary>
    public static string GetTextKey(PilotSkill skill) => $"pilot_skill_{(int)skill + 1}";

    /// <summary>Returns the text that describes the bonus.</summary>
    public static string DescribeSkill((PilotSkill Skill, int Rank) skill, int level) =>
        Localize(GetTextKey(skill.Skill), FormatRounded(GetSkillBonus(skill.Skill, skill.Rank, level), 1));

    public static string FormatRounded(float value, int digits) =>
        MathF.Round(value, digits).ToString(LocalizationManager.Instance.NumberFormat);

    public static float GetGainPerLevel(PilotSkill skill, int rank) =>
        GetSkillBonus(skill, rank, 2) - GetSkillBonus(skill, rank, 1);

    /// <summary>Whether the skill is measured in seconds instead of percent.</summary>
    public static bool IsInSeconds(PilotSkill skill) =>
        skill is PilotSkill.DroneTime or PilotSkill.ShieldTime or PilotSkill.SuperTime;

    /// <summary>For the data check.</summary>
    public static IEnumerable<string> FindErrors()
    {
        int skillCount = Enum.GetValues<PilotSkill>().Length;
        if (SquadTable.Count != GameNumbers.PilotSquadCount || SkillTable.Count != skillCount)
            yield return $"data/{File}.txt: {SquadTable.Count} squads and {SkillTable.Count} skills instead of "
                + $"{GameNumbers.PilotSquadCount} and {skillCount}";
        for (int pilot = 1; pilot <= PilotCount; pilot++)
        {
            if (NumberedRewards.FindPilot(pilot) == RewardType.None)
                yield return $"data/{File}.txt: there is no reward \"Pilot{pilot}\"";
        }
        Squad? wrong = SquadTable
            .Where(static (squad, i) => (int)squad.Id != i + 1 || squad.Members.Distinct().Count() != SquadSize)
            .FirstOrDefault();
        if (wrong != null)
            yield return $"data/{File}.txt: the squad {wrong.Id} is in the wrong place or does not have three members";
    }

    /// <summary>
    /// Reads a line of the file, split into words, such as "pilot Leo ShipDamage 1 BattleGold 1 PowerUpDrop 1": the
    /// name of the pilot, and three skills with their ranks.
    /// </summary>
    static void ReadLine(string[] words)
    {
        switch (words[0])
        {
            case "skill":
                SkillTable[ParseSkill(words[1])] = [.. words.Skip(2).Select(ParseRange)];
                break;
            case "pilot":
                PilotTable.Add(ReadPilot(words));
                break;
            case "squad":
                SquadTable.Add(ReadSquad(words));
                break;
            default:
                throw new FormatException($"unknown word \"{words[0]}\"");
        }
    }

    static Pilot ReadPilot(string[] words) =>
        new(
            words[1],
            [
                (ParseSkill(words[2]), ParseNumber(words[3])),
                (ParseSkill(words[4]), ParseNumber(words[5])),
                (ParseSkill(words[6]), ParseNumber(words[7])),
            ]
        );

    static Squad ReadSquad(string[] words) =>
        new(Enum.Parse<PilotSquad>(words[1]), ParseNumber(words[2]), [.. words.Skip(3).Select(ParseNumber)]);

    static PilotSkill ParseSkill(string name) => Enum.Parse<PilotSkill>(name);

    static int ParseNumber(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>Parses the bonuses of a skill at the first and the last level, such as "4..8".</summary>
    static (float First, float Last) ParseRange(string text)
    {
        string[] ends = text.Split("..");
        return (float.Parse(ends[0], CultureInfo.InvariantCulture), float.Parse(ends[1], CultureInfo.InvariantCulture));
    }
}
