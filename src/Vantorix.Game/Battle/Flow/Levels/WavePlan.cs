using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// A wave as written in the level files: its formations, and how their enemies differ from ordinary ones.
/// </summary>
public sealed class WavePlan
{
    /// <summary>The formations, which come one after another. Empty for a rock wave.</summary>
    public string[] Formations { get; init; } = [];

    /// <summary>The next formation comes when only this many enemies are left, or after this many seconds.</summary>
    public int NextFormationThreshold { get; private set; } = 10;
    public float NextFormationDelay { get; private set; } = 14;

    /// <summary>Time limit in seconds, in modes that have one.</summary>
    public float TimeLimitSeconds { get; private set; } = 13;

    public int RockCount { get; private set; }

    /// <summary>Enemy types or rock sizes to cycle through, for each formation.</summary>
    public int[][] Kinds { get; private set; } =
    [
        [0],
    ];

    /// <summary>Health in multiples of the level's strength.</summary>
    public float Toughness => ToughnessOf(0);

    float[] toughnessByFormation = [1];
    EnemyAppearance[] appearances = [EnemyAppearance.FliesIn];

    /// <summary>Percentages of the enemies that fire, dive at the ship, raise a shield and throw bombs.</summary>
    public float ShooterPercent { get; private set; }
    public float DiverPercent { get; private set; }
    public float ShieldPercent { get; private set; }
    public float BomberPercent { get; private set; }
    public float DropPercent { get; private set; } = 12;

    /// <summary>
    /// Percentages of the enemies that are large with an attack of their own, and that freeze the ship's guns when they
    /// die.
    /// </summary>
    public float BigEnemyPercent { get; private set; }
    public float FrostEnemyPercent { get; private set; }

    /// <summary>Element that some enemies trail behind them, and leave as a cloud where they die.</summary>
    public ElementType Element { get; private set; }

    /// <summary>
    /// Number of enemies in the first formation that fire as soon as they are in place. Their bullets are slow, meant
    /// to keep the player busy rather than to kill.
    /// </summary>
    public int EarlyShooterCount { get; private set; }

    /// <summary>Seconds between an enemy's shots. Of the rocks, ten fall in that time.</summary>
    public float FireInterval { get; private set; } = 4.5f;

    /// <summary>Speed of bullets and rocks.</summary>
    public float BulletAndRockSpeed { get; private set; } = 3;

    /// <summary>What enemies do once they are in place, such as "swap" or "hunt"; empty for nothing special.</summary>
    public string MoveName { get; private set; } = "";

    /// <summary>
    /// Indexes of the enemies or rocks that carry a power-up, in the order in which they come; null to use the rule of
    /// the level.
    /// </summary>
    public int[]? PowerUpCarriers { get; private set; }

    /// <summary>Light enemies cross the field when fewer than this many enemies are present.</summary>
    public int OutriderThreshold { get; private set; } = 9;
    public WaveSky Sky { get; private set; }
    public bool HasLaserBombs { get; private set; }
    public bool HasSupportGun { get; private set; }

    /// <summary>Number of escape pods that drift through.</summary>
    public int EscapePodCount { get; private set; }

    /// <summary>Seconds between volleys that all enemies fire together; 0 if each fires on its own.</summary>
    public float VolleyInterval { get; private set; }

    /// <summary>How its formations move as a whole: "x", "y", "xy", or empty for not at all.</summary>
    public string SweepAxes { get; private set; } = "";

    /// <summary>Name of a hell mode group that replaces the formations; empty for none.</summary>
    public string HellGroup { get; private set; } = "";

    /// <summary>A special enemy that joins the wave once; null for most waves.</summary>
    public SpecialEnemy? SpecialEnemy { get; private set; }

    /// <summary>
    /// Health of the special enemy, in multiples of the level's strength. It is independent of the health of the other
    /// enemies.
    /// </summary>
    public float SpecialEnemyToughness { get; private set; } = 1;

    /// <summary>Traps that come one after another, each once.</summary>
    public TrapType[] Traps { get; private set; } = [];

    static readonly Dictionary<string, Action<WavePlan, string>> Options = new()
    {
        ["rocks"] = (p, v) => p.RockCount = (int)Number(v),
        ["kind"] = (p, v) =>
            p.Kinds = [
                .. v.Split('/')
                    .Select(static kinds => kinds.Split(',').Select(static kind => (int)Number(kind)).ToArray()),
            ],
        ["few"] = (p, v) => p.NextFormationThreshold = (int)Number(v),
        ["after"] = (p, v) => p.NextFormationDelay = Number(v),
        ["time"] = (p, v) => p.TimeLimitSeconds = Number(v),
        ["tough"] = (p, v) => p.toughnessByFormation = [.. v.Split('/').Select(Number)],
        ["fire"] = (p, v) => p.ShooterPercent = Number(v),
        ["early"] = (p, v) => p.EarlyShooterCount = (int)Number(v),
        ["dive"] = (p, v) => p.DiverPercent = Number(v),
        ["shield"] = (p, v) => p.ShieldPercent = Number(v),
        ["bombs"] = (p, v) => p.BomberPercent = Number(v),
        ["drop"] = (p, v) => p.DropPercent = Number(v),
        ["big"] = (p, v) => p.BigEnemyPercent = Number(v),
        ["frost"] = (p, v) => p.FrostEnemyPercent = Number(v),
        ["element"] = (p, v) =>
            p.Element = Enum.TryParse(v, ignoreCase: true, out ElementType element)
                ? element
                : throw new FormatException($"there is no element \"{v}\""),
        ["every"] = (p, v) => p.FireInterval = Number(v),
        ["speed"] = (p, v) => p.BulletAndRockSpeed = Number(v),
        ["move"] = (p, v) =>
            p.MoveName = v switch
            {
                "none" => "",
                "swap" or "round" or "squid" or "hunt" or "endless" or "wake" or "tour" or "ring" or "mirror" => v,
                _ => throw new FormatException($"unknown movement \"{v}\""),
            },
        ["appear"] = (p, v) =>
            p.appearances = [
                .. v.Split('/')
                    .Select(static word =>
                        word switch
                        {
                            "fly" => EnemyAppearance.FliesIn,
                            "teleport" => EnemyAppearance.TeleportsIn,
                            "shrink" => EnemyAppearance.Shrinks,
                            "shielded" => EnemyAppearance.FliesInShielded,
                            _ => throw new FormatException(
                                $"unknown value \"{word}\" for appear; expected fly, teleport, shrink or shielded"
                            ),
                        }
                    ),
            ],
        ["rockets"] = (p, v) => p.HasLaserBombs = v == "yes",
        ["gift"] = (p, v) =>
            p.PowerUpCarriers = v == "none" ? [] : [.. v.Split(',').Select(static number => (int)Number(number) - 1)],
        ["riders"] = (p, v) => p.OutriderThreshold = (int)Number(v),
        ["sky"] = (p, v) =>
            p.Sky = v switch
            {
                "plain" => WaveSky.Plain,
                "dark" => WaveSky.Dark,
                "fast" => WaveSky.Fast,
                "still" => WaveSky.Still,
                _ => throw new FormatException($"unknown sky \"{v}\"; expected plain, dark, fast or still"),
            },
        ["gun"] = (p, v) => p.HasSupportGun = v == "yes",
        ["sweep"] = (p, v) =>
            p.SweepAxes = v switch
            {
                "none" => "",
                "x" or "y" or "xy" => v,
                _ => throw new FormatException($"unknown value \"{v}\" for sweep; expected none, x, y or xy"),
            },
        ["placed"] = (p, v) =>
            p.HellGroup = Templates.Exists("Hell/" + v)
                ? v
                : throw new FormatException($"there is no template Hell/{v}"),
        ["rescue"] = (p, v) => p.EscapePodCount = v == "yes" ? 1 : (int)Number(v),
        ["chorus"] = (p, v) => p.VolleyInterval = Number(v),
        ["guest"] = (p, v) =>
        {
            string[] halves = v.Split('*');
            p.SpecialEnemy = SpecialEnemy.Find(halves[0]) ?? throw new FormatException($"unknown guest \"{v}\"");
            p.SpecialEnemyToughness = halves.Length > 1 ? Number(halves[1]) : 1;
        },
        ["trap"] = (p, v) =>
            p.Traps = [
                .. v.Split(',')
                    .Select(static name =>
                        BattleTrap.Find(name)?.Type ?? throw new FormatException($"unknown trap \"{name}\"")
                    ),
            ],
    };

    public float ToughnessOf(int formation) =>
        toughnessByFormation[Math.Min(formation, toughnessByFormation.Length - 1)];

    public EnemyAppearance AppearanceOf(int formation) => appearances[Math.Min(formation, appearances.Length - 1)];

    public int[] KindsOf(int formation) => Kinds[Math.Min(formation, Kinds.Length - 1)];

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
        if (share < SmallShare && MoveName != "swap")
            MoveName = "";
    }

    /// <summary>Multiplies the number, the speed and the density of the rocks.</summary>
    public void ScaleRocks(float factor)
    {
        RockCount = (int)(RockCount * factor);
        BulletAndRockSpeed *= factor;
        FireInterval /= factor;
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
