using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// A wave as written in the level files: its formations, and how their enemies differ from ordinary ones. The table
/// <see cref="Options"/> shows which word of the files sets which property.
/// </summary>
public sealed class WavePlan
{
    /// <summary>The formations, which come one after another. Empty for a rock wave.</summary>
    public string[] Formations { get; init; } = [];

    /// <summary>The next formation comes when only this many enemies are left.</summary>
    public int NextFormationThreshold { get; private set; } = 10;

    /// <summary>Seconds after which it comes in any case.</summary>
    public float NextFormationDelay { get; private set; } = 14;

    /// <summary>Time limit in seconds, in modes that have one.</summary>
    public float TimeLimitSeconds { get; private set; } = 13;

    public int RockCount { get; private set; }

    /// <summary>Percentage of the enemies that fire. The other percentages work in the same way.</summary>
    public float ShooterPercent { get; private set; }

    /// <summary>A diver leaves its slot again and again to fly at the ship.</summary>
    public float DiverPercent { get; private set; }
    public float ShieldPercent { get; private set; }
    public float BomberPercent { get; private set; }
    public float DropPercent { get; private set; } = 12;

    /// <summary>A big enemy has an attack of its own.</summary>
    public float BigEnemyPercent { get; private set; }

    /// <summary>A frost enemy freezes the ship's guns when it dies.</summary>
    public float FrostEnemyPercent { get; private set; }

    /// <summary>Element that some enemies trail behind them, and leave as a cloud where they die.</summary>
    public ElementType Element { get; private set; }

    /// <summary>
    /// Number of enemies in the first formation that fire as soon as they are in place. Their bullets are slow, meant
    /// to keep the player busy rather than to kill.
    /// </summary>
    public int EarlyShooterCount { get; private set; }

    /// <summary>Seconds between an enemy's shots. In a rock wave, ten rocks fall in that time.</summary>
    public float FireInterval { get; private set; } = 4.5f;

    /// <summary>Speed of bullets and rocks.</summary>
    public float BulletAndRockSpeed { get; private set; } = 3;

    public SlotMove Move { get; private set; }

    /// <summary>
    /// Indexes of the enemies or rocks that carry a power-up, in the order in which they come; null to use the rule of
    /// the level.
    /// </summary>
    public int[]? PowerUpCarriers { get; private set; }

    /// <summary>Light enemies cross the field when fewer than this many enemies are present.</summary>
    public int ReinforcementThreshold { get; private set; } = 9;
    public WaveSky Sky { get; private set; }
    public bool HasLaserBombs { get; private set; }
    public bool HasSupportGunship { get; private set; }

    /// <summary>Number of escape pods that drift through.</summary>
    public int EscapePodCount { get; private set; }

    /// <summary>Seconds between volleys that all enemies fire together; 0 if each fires on its own.</summary>
    public float VolleyInterval { get; private set; }

    /// <summary>How its formations move as a whole: "x", "y", "xy", or empty for not at all.</summary>
    public string SweepAxes { get; private set; } = "";

    /// <summary>
    /// Name of a group of enemies with fixed places, as in the hell mode. It replaces the formations; empty for none.
    /// </summary>
    public string PlacedGroup { get; private set; } = "";

    /// <summary>A special enemy that joins the wave once; null for most waves.</summary>
    public SpecialEnemy? SpecialEnemy { get; private set; }

    /// <summary>
    /// Health of the special enemy, in multiples of the level's strength. It is independent of the health of the other
    /// enemies.
    /// </summary>
    public float SpecialEnemyToughness { get; private set; } = 1;

    /// <summary>Traps that come one after another, each once.</summary>
    public TrapType[] Traps { get; private set; } = [];

    // The values that can differ between the formations. If there are more formations than values, the last value
    // applies to the rest of them.
    float[] toughnessByFormation = [1];
    EnemyAppearance[] appearances = [EnemyAppearance.FliesIn];

    /// <summary>Enemy types or rock sizes to cycle through, for each formation.</summary>
    public int[][] Kinds { get; private set; } =
    [
        [0],
    ];

    /// <summary>
    /// Health of the enemies in multiples of the level's strength. If the formations differ, that of the first one.
    /// </summary>
    public float Toughness => GetToughness(0);

    public float GetToughness(int formation) =>
        toughnessByFormation[Math.Min(formation, toughnessByFormation.Length - 1)];

    public EnemyAppearance GetAppearance(int formation) => appearances[Math.Min(formation, appearances.Length - 1)];

    public int[] GetKinds(int formation) => Kinds[Math.Min(formation, Kinds.Length - 1)];

    /// <summary>
    /// Reduces the number of attackers to the given share. With a small share, enemies do not hunt or lunge either, and
    /// can only swap places.
    /// </summary>
    public void ReduceAttackers(float share)
    {
        const float SmallShare = 0.6f;
        ShooterPercent *= share;
        DiverPercent *= share;
        BomberPercent *= share;
        if (share < SmallShare && Move != SlotMove.SwapPlaces)
            Move = SlotMove.None;
    }

    /// <summary>Multiplies the number, the speed and the density of the rocks.</summary>
    public void ScaleRocks(float factor)
    {
        RockCount = (int)(RockCount * factor);
        BulletAndRockSpeed *= factor;
        FireInterval /= factor;
    }

    /// <summary>The options in the level files. The top of Levels/Campaign explains each of them.</summary>
    static readonly Dictionary<string, Action<WavePlan, string>> Options = new()
    {
        ["rocks"] = (plan, value) => plan.RockCount = (int)ParseNumber(value),
        ["kind"] = (plan, value) => plan.Kinds = ReadKinds(value),
        ["few"] = (plan, value) => plan.NextFormationThreshold = (int)ParseNumber(value),
        ["after"] = (plan, value) => plan.NextFormationDelay = ParseNumber(value),
        ["time"] = (plan, value) => plan.TimeLimitSeconds = ParseNumber(value),
        ["tough"] = (plan, value) => plan.toughnessByFormation = [.. value.Split('/').Select(ParseNumber)],
        ["fire"] = (plan, value) => plan.ShooterPercent = ParseNumber(value),
        ["early"] = (plan, value) => plan.EarlyShooterCount = (int)ParseNumber(value),
        ["dive"] = (plan, value) => plan.DiverPercent = ParseNumber(value),
        ["shield"] = (plan, value) => plan.ShieldPercent = ParseNumber(value),
        ["bombs"] = (plan, value) => plan.BomberPercent = ParseNumber(value),
        ["drop"] = (plan, value) => plan.DropPercent = ParseNumber(value),
        ["big"] = (plan, value) => plan.BigEnemyPercent = ParseNumber(value),
        ["frost"] = (plan, value) => plan.FrostEnemyPercent = ParseNumber(value),
        ["element"] = (plan, value) => plan.Element = ReadElement(value),
        ["every"] = (plan, value) => plan.FireInterval = ParseNumber(value),
        ["speed"] = (plan, value) => plan.BulletAndRockSpeed = ParseNumber(value),
        ["move"] = (plan, value) => plan.Move = ReadMove(value),
        ["appear"] = (plan, value) => plan.appearances = [.. value.Split('/').Select(ReadAppearance)],
        ["rockets"] = (plan, value) => plan.HasLaserBombs = value == "yes",
        ["gift"] = (plan, value) => plan.PowerUpCarriers = ReadPowerUpCarriers(value),
        ["riders"] = (plan, value) => plan.ReinforcementThreshold = (int)ParseNumber(value),
        ["sky"] = (plan, value) => plan.Sky = ReadSky(value),
        ["gun"] = (plan, value) => plan.HasSupportGunship = value == "yes",
        ["sweep"] = (plan, value) => plan.SweepAxes = ReadSweepAxes(value),
        ["placed"] = (plan, value) => plan.PlacedGroup = ReadHellGroup(value),
        ["rescue"] = (plan, value) => plan.EscapePodCount = value == "yes" ? 1 : (int)ParseNumber(value),
        ["chorus"] = (plan, value) => plan.VolleyInterval = ParseNumber(value),
        ["guest"] = (plan, value) => plan.ReadSpecialEnemy(value),
        ["trap"] = (plan, value) => plan.Traps = [.. value.Split(',').Select(ReadTrap)],
    };

    /// <summary>Parses a wave of the form "FORMATION+FORMATION option=value …" or "rocks=N …".</summary>
    public static WavePlan Read(string text)
    {
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        bool hasFormation = !words[0].Contains('=');
        WavePlan plan = new() { Formations = hasFormation ? words[0].Split('+') : [] };
        foreach (string word in words.Skip(hasFormation ? 1 : 0))
            plan.ApplyOption(word);
        return plan;
    }

    public void ApplyOption(string option)
    {
        string[] halves = option.Split('=');
        if (halves.Length != 2 || !Options.TryGetValue(halves[0], out Action<WavePlan, string>? apply))
            throw new FormatException($"unknown option \"{option}\"");
        apply(this, halves[1]);
    }

    /// <summary>Reads types such as "4,5/7", where the part after the "/" is for the next formation.</summary>
    static int[][] ReadKinds(string text) => [.. text.Split('/').Select(ReadNumbers)];

    static int[] ReadNumbers(string text) => [.. text.Split(',').Select(static number => (int)ParseNumber(number))];

    static ElementType ReadElement(string name) =>
        Enum.TryParse(name, ignoreCase: true, out ElementType element)
            ? element
            : throw new FormatException($"there is no element \"{name}\"");

    static SlotMove ReadMove(string name) =>
        name switch
        {
            "none" => SlotMove.None,
            "swap" => SlotMove.SwapPlaces,
            "round" => SlotMove.FlyPast,
            "squid" => SlotMove.Lunge,
            "hunt" => SlotMove.Hunt,
            "endless" => SlotMove.JumpEarly,
            "wake" => SlotMove.WakeWhenHit,
            "tour" => SlotMove.Tour,
            "ring" => SlotMove.Ring,
            "mirror" => SlotMove.Mirror,
            _ => throw new FormatException($"unknown movement \"{name}\""),
        };

    static EnemyAppearance ReadAppearance(string word) =>
        word switch
        {
            "fly" => EnemyAppearance.FliesIn,
            "teleport" => EnemyAppearance.TeleportsIn,
            "shrink" => EnemyAppearance.Shrinks,
            "shielded" => EnemyAppearance.FliesInShielded,
            _ => throw new FormatException(
                $"unknown value \"{word}\" for appear; expected fly, teleport, shrink or shielded"
            ),
        };

    /// <summary>Reads the numbers of the carriers, which count from 1, and returns their indexes.</summary>
    static int[] ReadPowerUpCarriers(string text) =>
        text == "none" ? [] : [.. ReadNumbers(text).Select(static number => number - 1)];

    static WaveSky ReadSky(string word) =>
        word switch
        {
            "plain" => WaveSky.Plain,
            "dark" => WaveSky.Dark,
            "fast" => WaveSky.Fast,
            "still" => WaveSky.Still,
            _ => throw new FormatException($"unknown sky \"{word}\"; expected plain, dark, fast or still"),
        };

    static string ReadSweepAxes(string word) =>
        word switch
        {
            "none" => "",
            "x" or "y" or "xy" => word,
            _ => throw new FormatException($"unknown value \"{word}\" for sweep; expected none, x, y or xy"),
        };

    static string ReadHellGroup(string name) =>
        Templates.Exists("Hell/" + name) ? name : throw new FormatException($"there is no template Hell/{name}");

    /// <summary>Reads "NAME" or "NAME*TOUGHNESS".</summary>
    void ReadSpecialEnemy(string text)
    {
        string[] halves = text.Split('*');
        SpecialEnemy = SpecialEnemy.Find(halves[0]) ?? throw new FormatException($"unknown guest \"{text}\"");
        SpecialEnemyToughness = halves.Length > 1 ? ParseNumber(halves[1]) : 1;
    }

    static TrapType ReadTrap(string name) =>
        BattleTrap.Find(name)?.Type ?? throw new FormatException($"unknown trap \"{name}\"");

    static float ParseNumber(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
