using System.Globalization;

namespace Vantorix.Game;

/// <summary>The pilots, their skills and the squads that they form, from data/Tables/Pilots.txt.</summary>
static class PilotBook
{
    const string File = "Tables/Pilots";
    const int TopLevel = 20;

    public sealed record Pilot(string Name, (PilotSkill Skill, int Rank)[] Skills);

    public sealed record Squad(PilotSquad Id, int Price, int[] Members);

    static readonly Dictionary<PilotSkill, (float First, float Last)[]> SkillTable = [];
    static readonly List<Pilot> PilotTable = [];
    static readonly List<Squad> SquadTable = [];

    static PilotBook()
    {
        DataTable.Read(
            File,
            static words =>
            {
                switch (words[0])
                {
                    case "skill":
                        SkillTable[SkillOf(words[1])] = [.. words.Skip(2).Select(RangeOf)];
                        break;
                    case "pilot":
                        PilotTable.Add(
                            new Pilot(
                                words[1],
                                [
                                    .. Enumerable
                                        .Range(1, 3)
                                        .Select(i => (SkillOf(words[2 * i]), Number(words[2 * i + 1]))),
                                ]
                            )
                        );
                        break;
                    case "squad":
                        SquadTable.Add(
                            new Squad(
                                Enum.Parse<PilotSquad>(words[1]),
                                Number(words[2]),
                                [.. words.Skip(3).Select(Number)]
                            )
                        );
                        break;
                    default:
                        throw new FormatException($"unknown word \"{words[0]}\"");
                }
            }
        );
    }

    static PilotSkill SkillOf(string name) => Enum.Parse<PilotSkill>("INCREASE_" + name);

    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    static (float, float) RangeOf(string text)
    {
        string[] ends = text.Split("..");
        return (float.Parse(ends[0], CultureInfo.InvariantCulture), float.Parse(ends[1], CultureInfo.InvariantCulture));
    }

    /// <summary>Pilots are numbered from 1.</summary>
    public static Pilot Of(int pilot) => PilotTable[pilot - 1];

    public static Squad Of(PilotSquad squad) => SquadTable[(int)squad - 1];

    public static IReadOnlyList<Squad> Squads => SquadTable;

    public static Sprite Portrait(int pilot) => Sprite.Load($"pilots/pilot-{pilot:00}");

    /// <summary>Returns the bonus from a skill of this rank, for a pilot of this level.</summary>
    public static float Value(PilotSkill skill, int rank, int level) =>
        SkillTable[skill][rank - 1] is var (first, last) ? first + (last - first) * (level - 1) / (TopLevel - 1) : 0;

    /// <summary>Returns the text that describes the bonus.</summary>
    public static string SkillText((PilotSkill Skill, int Rank) able, int level) =>
        Localize($"pilot_skill_{(int)able.Skill + 1}", Round(Value(able.Skill, able.Rank, level), 1));

    public static string Round(float value, int digits) =>
        MathF.Round(value, digits).ToString(LocalizationManager.Instance.NumberFormat);

    public static float GainPerLevel(PilotSkill skill, int rank) => Value(skill, rank, 2) - Value(skill, rank, 1);

    /// <summary>Whether the skill is measured in seconds instead of percent.</summary>
    public static bool IsInSeconds(PilotSkill skill) =>
        skill is PilotSkill.INCREASE_DRONE_TIME or PilotSkill.INCREASE_SHIELD_TIME or PilotSkill.INCREASE_SUPER_TIME;

    /// <summary>For the data check.</summary>
    public static IEnumerable<string> Mistakes()
    {
        if (
            PilotTable.Count != GameNumbers.MAX_PILOT
            || SquadTable.Count != GameNumbers.MAX_PILOT_SQUAD
            || SkillTable.Count != Enum.GetValues<PilotSkill>().Length
        )
            yield return $"data/{File}.txt: {PilotTable.Count} pilots, {SquadTable.Count} squads and {SkillTable.Count} skills instead of {GameNumbers.MAX_PILOT}, {GameNumbers.MAX_PILOT_SQUAD} and {Enum.GetValues<PilotSkill>().Length}";
        if (
            SquadTable
                .Where(static (squad, i) => (int)squad.Id != i + 1 || squad.Members.Distinct().Count() != 3)
                .FirstOrDefault() is
            { } odd
        )
            yield return $"data/{File}.txt: the squad {odd.Id} is in the wrong place or does not have three members";
    }
}
