/*
 * Reads the campaign's boss list into one entry per boss number on the first lookup and answers
 * later lookups from memory. An entry keeps its options as raw text, and its properties convert
 * them on each read, so a malformed number throws where the property is read, not while loading.
 * BossCatalog copies these values into the variants it registers. Loading reports unknown options
 * and traps to DataErrors but still keeps the entry, while FindError checks one boss against the
 * assets and the earlier bosses.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// A boss of the campaign, as its line in data/Bosses/Campaign.txt describes it. The first lines of that file explain
/// the options.
/// </summary>
sealed class BossEntry
{
    /// <summary>Intended seconds of a fight, unless the line says something else.</summary>
    const float UsualFightSeconds = 60;

    const int PhaseCount = 3;

    /// <summary>
    /// Serves only to report misspelt options. An option that gets a new property must be added
    /// here too, or each line using it is reported as a mistake.
    /// </summary>
    static readonly string[] KnownOptions =
    [
        "health",
        "pace",
        "bullets",
        "palette",
        "sign",
        "element",
        "copies",
        "late",
        "last",
        "never",
        "trick",
        "seconds",
        "hue",
        "flees",
        "comes",
        "becomes",
        "shield",
        "regrows",
        "traps",
        "help",
    ];

    /// <summary>
    /// Being empty means not loaded yet. Load therefore fills this field directly, since going
    /// through EntriesByBoss would call Load again.
    /// </summary>
    static readonly Dictionary<int, BossEntry> LoadedEntries = [];

    readonly Dictionary<string, string> options;

    BossEntry(string body, Dictionary<string, string> options)
    {
        Body = body;
        this.options = options;
    }

    static Dictionary<int, BossEntry> EntriesByBoss
    {
        get
        {
            if (LoadedEntries.Count == 0)
                Load();
            return LoadedEntries;
        }
    }

    /// <summary>
    /// Throws if the boss has no line; FindError uses TryGetValue to report that case instead.
    /// </summary>
    public static BossEntry Get(int boss) => EntriesByBoss[boss];

    /// <summary>
    /// Only lower numbers count: if bosses 3 and 15 share a body, the result is false for 3 and
    /// true for 15.
    /// </summary>
    public static bool IsBodyUsedBefore(int boss, string body) =>
        EntriesByBoss.Any(entry => entry.Key < boss && entry.Value.Body == body);

    /// <summary>The template of the body, such as "HiveQueen".</summary>
    public string Body { get; }
    public string Template => "Bosses/" + Body;

    // Each of the following members stands for an option.

    public float Health => GetNumber("health");
    public float AnimationSpeedFactor => GetNumber("pace");
    public float BulletSpeedFactor => GetNumber("bullets");
    public float FightSeconds => GetNumber("seconds", UsualFightSeconds);
    /// <summary>
    /// Without the option the number is 1, so the boss fights alone; "copies=2" makes it a pair.
    /// </summary>
    public bool IsPair => GetNumber("copies") > 1;
    public bool IsSurvivorReplaced => GetText("becomes") == "one";

    public string Palette => GetText("palette");
    public string Sign => GetText("sign");
    public float HueAcrossField => GetNumber("hue", 0);
    public string ArrivalName => GetText("comes");

    public string TrickName => GetText("trick");
    public ElementType BreathElement => Enum.Parse<ElementType>(GetText("element", "None"));
    public TrapType[] Traps => [.. SplitList(GetText("traps")).Select(static name => BattleTrap.Find(name)!.Type)];
    public string[] ShieldGenerators => SplitList(GetText("shield"));
    public bool RegrowsArms => GetText("regrows") == "yes";
    public int FleePhase => (int)GetNumber("flees", -1);

    public RematchShip? ShipForRematch
    {
        get
        {
            string help = GetText("help");
            // Without the option, the helpful ship comes with the selected skin. Exactly two
            // numbers, as in "4,2", choose ship 4 with skin 2. Any other count of numbers, such as
            // a single "0", gives null.
            if (help == "")
                return new RematchShip(RematchHelp.HelpfulShip, RematchShip.SelectedSkin);
            return ParseNumbers(help).ToArray() is [var ship, var skin] ? new RematchShip(ship, skin) : null;
        }
    }

    /// <summary>Returns the attacks of the body, by phase, that the boss does not use on this difficulty.</summary>
    public List<List<int>> GetBlockedAttacks(int difficulty)
    {
        List<List<int>> attacksByPhase = [];
        // Each phase needs its list, even if it stays empty, because AddAttacks accesses them by
        // index.
        for (int phase = 0; phase < PhaseCount; phase++)
            attacksByPhase.Add([]);
        AddAttacks(attacksByPhase, GetText("never"));
        // The options add up: below Hard all three block attacks, on Hard "never" and "last" do,
        // and on Crazy only "never".
        if (difficulty < Difficulties.Hard)
            AddAttacks(attacksByPhase, GetText("late"));
        if (difficulty < Difficulties.Crazy)
            AddAttacks(attacksByPhase, GetText("last"));
        return attacksByPhase;
    }

    /// <summary>
    /// Adds the attacks of an option such as "1,2//3", which means attacks 1 and 2 in the first phase, and 3 in the
    /// last one.
    /// </summary>
    static void AddAttacks(List<List<int>> attacksByPhase, string option)
    {
        // "1,2//3" splits into "1,2", "" and "3"; the empty text adds nothing. Phases left out at
        // the end block nothing, and those beyond the last phase are ignored.
        string[] phases = option.Split('/');
        for (int phase = 0; phase < Math.Min(phases.Length, PhaseCount); phase++)
            attacksByPhase[phase].AddRange(ParseNumbers(phases[phase]));
    }

    string GetText(string name, string fallback = "") => options.GetValueOrDefault(name, fallback);

    /// <summary>
    /// The usual fallback of 1 leaves a factor neutral. The invariant culture reads "0.9" alike on
    /// devices whose language writes a decimal comma.
    /// </summary>
    float GetNumber(string name, float fallback = 1) =>
        options.TryGetValue(name, out string? text) ? float.Parse(text, CultureInfo.InvariantCulture) : fallback;

    /// <summary>
    /// Dropping empty entries turns an absent option into an empty array instead of one empty name,
    /// which int.Parse would reject.
    /// </summary>
    static string[] SplitList(string text) => text.Split(',', StringSplitOptions.RemoveEmptyEntries);

    static IEnumerable<int> ParseNumbers(string text) =>
        SplitList(text).Select(static number => int.Parse(number, CultureInfo.InvariantCulture));

    static void Load()
    {
        string[] lines = (Assets.ReadText("Bosses/Campaign") ?? "").Split('\n');
        foreach (string line in lines)
        {
            string withoutComment = line.Split('#')[0];
            string[] words = withoutComment.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0)
                continue;
            int boss = int.Parse(words[0], CultureInfo.InvariantCulture);
            string body = words[1];
            // "health=1.5" becomes the key "health" with the text "1.5". A value cannot contain
            // spaces, since they separate the words. A word without "=" or a repeated option
            // throws.
            Dictionary<string, string> options = words
                .Skip(2)
                .Select(static word => word.Split('='))
                .ToDictionary(static option => option[0], static option => option[1]);
            ReportMistakes(boss, options);
            // Add throws if two lines have the same boss number, so neither silently replaces the
            // other.
            LoadedEntries.Add(boss, new BossEntry(body, options));
        }
    }

    static void ReportMistakes(int boss, Dictionary<string, string> options)
    {
        if (boss > GameNumbers.BossCount)
            DataErrors.Add(
                $"Bosses/Campaign.txt: no level leads to boss {boss}; the last one is boss {GameNumbers.BossCount}"
            );
        foreach (string unknown in options.Keys.Except(KnownOptions))
            DataErrors.Add($"Bosses/Campaign.txt: boss {boss} has an unknown option \"{unknown}\"");
        foreach (string trap in SplitList(options.GetValueOrDefault("traps", "")))
        {
            if (BattleTrap.Find(trap) == null)
                DataErrors.Add($"Bosses/Campaign.txt: boss {boss} has an unknown trap \"{trap}\"");
        }
    }

    /// <summary>Returns what is wrong with a boss's data, or null. Used by the data check.</summary>
    public static string? FindError(int boss)
    {
        if (!EntriesByBoss.TryGetValue(boss, out BossEntry? entry))
            return "is missing";
        if (!Templates.Exists(entry.Template))
            return $"uses the template {entry.Template}, which does not exist";
        string portrait = BossCatalog.GetPortraitPath(entry.Body, entry.Sign);
        if (!Sprite.Exists(portrait))
            return $"needs the sprite \"{portrait}\", which does not exist";
        if (!Palettes.Exists(entry.Palette))
            return $"has the palette \"{entry.Palette}\", which does not exist";
        if (entry.TrickName != "" && !BossTrick.Exists(entry.TrickName))
            return $"has the trick \"{entry.TrickName}\", which does not exist";
        // Comparing only with lower numbers reports a matching pair once, at the later boss. The
        // palette is not compared, so a different one is not enough to tell two bosses apart.
        for (int other = 1; other < boss; other++)
        {
            if (
                EntriesByBoss.TryGetValue(other, out BossEntry? earlier)
                && earlier.Body == entry.Body
                && earlier.Sign == entry.Sign
            )
                return $"looks exactly like boss {other}; give one of them another sign";
        }
        return null;
    }
}
