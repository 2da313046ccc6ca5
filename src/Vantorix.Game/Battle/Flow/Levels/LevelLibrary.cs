using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The campaign's waves, made on demand: the first levels as their author wrote them,
/// the others grown by rules from the same formations.
/// </summary>
public static class LevelLibrary
{
    sealed record Region(int From, int To, string[] Formations, List<(string Name, string From, string To)> Options);

    /// <summary>What a wave is for: formations of its own, or those of the region, and what differs from the region's line.</summary>
    sealed record Part(string[] Formations, string[] Options)
    {
        public const string Guest = "guest";

        public bool HasGuest => Options.Contains(Guest);
        public bool IsRocks => Array.Exists(Options, static option => option.StartsWith("rocks=", StringComparison.Ordinal));
    }

    static readonly Dictionary<int, List<WavePlan>> Written = [];
    static readonly Dictionary<string, Part> Parts = [];
    static readonly List<string[]> Plots = [];
    static readonly List<Region> Regions = [];
    static readonly List<(float Level, float Value)> Strengths = [], Joins = [];
    static readonly List<int> Gifts = [];
    static readonly List<WavePlan> Riders = [];

    /// <summary>What a level's own line says of all its waves.</summary>
    static string usual = "";
    static Dictionary<string, EntryPath>? paths;
    static Dictionary<string, Formation>? formations;

    public static IReadOnlyDictionary<string, EntryPath> Paths => Loaded(ref paths);
    public static IReadOnlyDictionary<string, Formation> Formations => Loaded(ref formations);

    /// <summary>Boss levels count their boss as the last wave.</summary>
    public static int WaveCount(int level) => OrdinaryWaves(level) + (BossOf(level) != null ? 1 : 0);

    /// <summary>Without the boss.</summary>
    public static int OrdinaryWaves(int level)
    {
        _ = Formations;
        // A boss is the finale.
        return Written.TryGetValue(level, out List<WavePlan>? plans) ? plans.Count : PlotOf(level).Length - (BossOf(level) != null ? 1 : 0);
    }

    /// <summary>The boss of the very first flight: it guards no realm and has no name.</summary>
    public const int FirstBoss = 0;

    /// <summary>The number of the boss that ends the level; none for most.</summary>
    public static int? BossOf(int level) => level == 1 ? FirstBoss : IsBossLevel(level) ? level / 4 : null;

    public static bool IsBossLevel(int level) => level > 0 && level % 4 == 0;

    /// <summary>
    /// What an ordinary enemy withstands. Every battle begins with the same weak shot, however far the campaign has come:
    /// so does every level, and reaches its own strength late.
    /// </summary>
    public static float Strength(int level, int wave)
    {
        const float BeforeBossStrength = 0.8f;
        return IsBossLevel(level) ? BeforeBossStrength * Rising(level, wave) : Rising(level, wave);
    }

    /// <summary>The same where the ship's power is not the campaign's, or somebody else needs looking after.</summary>
    public static float LightStrength(int level, int wave) => 0.45f * Strength(level, wave);

    static float Rising(int level, int wave)
    {
        const float AtStart = 9;
        const int FullAt = 8;
        float full = StrengthOf(level + wave * 0.08f), start = Math.Min(full * 0.42f, AtStart + level * 0.01f);
        return start + (full - start) * Math.Min(1, (wave - 1f) / (FullAt - 1));
    }

    static float StrengthOf(float at)
    {
        _ = Formations;
        return ValueAt(at, Strengths);
    }

    static float ValueAt(float at, List<(float Level, float Value)> curve)
    {
        for (int i = 1; i < curve.Count; i++)
        {
            (float Level, float Value) a = curve[i - 1], b = curve[i];
            if (at <= b.Level || i == curve.Count - 1)
                return a.Value + (b.Value - a.Value) * (at - a.Level) / (b.Level - a.Level);
        }
        return 10;
    }

    /// <summary>Waves count from 1.</summary>
    public static WaveData Wave(int level, int wave) =>
        WaveBuilder.Build(Plan(level, wave), Strength(level, wave), Gifts.ElementAtOrDefault(wave - 1), level * 100 + wave, level < Joins[0].Level ? float.MaxValue : ValueAt(level, Joins));

    /// <summary>Who crosses the campaign's field lives long enough to fill it. Among rocks the line of fire must soon be free.</summary>
    const float Sturdy = 1.7f;

    /// <summary>Those that cross the field in a wave. They are of the kinds that came before it, so that one tells them from the others.</summary>
    public static WaveData Outriders(int level, int wave, int squad)
    {
        int before = wave == 1 ? 2 : wave - 1;
        WavePlan now = Plan(level, wave), last = Plan(level, before);
        if (last.Rocks > 0)
            last = Plan(level, before > 1 ? before - 1 : wave + 1);
        int[] kinds = [.. last.Kinds.SelectMany(static part => part).Except(now.Rocks > 0 ? [] : now.Kinds.SelectMany(static part => part))];
        return Outriders(level + squad, Rising(level, wave) * (now.Rocks > 0 ? 1 : Sturdy), kinds.Length > 0 ? kinds : last.KindsOf(0));
    }

    /// <inheritdoc cref="Outriders(int, int, int)"/>
    /// <param name="turn">Each turn they take another way, and are of another kind. They do no harm.</param>
    public static WaveData Outriders(int turn, float strength, int[] kinds)
    {
        _ = Formations;
        WaveData riders = WaveBuilder.Build(Riders[turn % Riders.Count], strength, 0, turn);
        int[] harmless = [.. kinds.Where(static kind => kind is not (Enemy.Burster or Enemy.Sniper)).DefaultIfEmpty()];
        for (int i = 0; i < riders.Enemies.Count; i++)
            riders.Enemies[i].typeEnemy = harmless[turn % harmless.Length];
        return riders;
    }

    public static WavePlan Plan(int level, int wave)
    {
        _ = Formations;
        // Other modes ask for waves that a short level does not have.
        return Written.TryGetValue(level, out List<WavePlan>? plans) ? plans[(wave - 1) % plans.Count] : Grow(level, wave);
    }

    /// <summary>The first waves are plain ones, and who must still face a boss is spared on the way.</summary>
    const int Plain = 3;

    /// <summary>Now and then somebody needs help on the way.</summary>
    const int RescueEvery = 6, RescueWave = 6;

    /// <summary>What is left of the attacks of those around him: he is danger enough.</summary>
    const float BesideGuest = 0.5f, GuestToughness = 0.8f;
    static readonly string[] Guests = ["mother", "clutch", "thrower", "flail", "comets", "sapper", "watcher", "pods", "mirror", "twins", "grub", "egg", "eye", "mouth", "joker", "wall", "giant"];
    const float BeforeBoss = 0.5f;
    static readonly List<string> PlainOptions = ["big=0", "frost=0", "element=none", "bombs=0", "shield=0", "few=6"];

    /// <summary>Levels that follow each other take different ones.</summary>
    static string[] PlotOf(int level) => Plots[level % Plots.Count];

    static WavePlan Grow(int level, int wave)
    {
        Region region = Regions.Find(r => level >= r.From && level <= r.To) ?? Regions[^1];
        string[] plot = PlotOf(level);
        Part part = Parts[plot[(wave - 1) % plot.Length]];
        Random chance = new(level * 7919 + wave * 104729);
        string guest = Guests[(level / 2 + 3) % Guests.Length];
        WavePlan plan = WavePlan.Read(part.IsRocks ? part.Options[0]
            : part.Formations.Length > 0 ? part.Formations[(level + wave) % part.Formations.Length]
            : string.Join('+', Figures(region.Formations, part.HasGuest ? WaveGuest.Find(guest) : null, level, wave, chance)));
        float progress = Math.Clamp((level - region.From + wave / 10f) / Math.Max(1, region.To - region.From), 0, 1);
        foreach ((string name, string from, string to) in region.Options)
            plan.Set($"{name}={Between(from, to, progress, chance)}");
        // What is special comes once the ship has some power.
        if (wave <= Plain)
            PlainOptions.ForEach(plan.Set);
        float share = Math.Min(1, 0.15f + 0.12f * wave);
        plan.Calm(IsBossLevel(level) ? share * BeforeBoss : share);
        if (level % RescueEvery == 1 && wave == RescueWave)
            plan.Set("rescue=yes");
        if (part.HasGuest)
        {
            plan.Set($"guest={guest}*{GuestToughness}");
            plan.Calm(BesideGuest);
        }
        foreach (string option in part.Options.Where(static option => option != Part.Guest))
            plan.Set(option);
        return plan;
    }

    /// <summary>Later waves bring more, and the last one always does. A guest has one formation around him.</summary>
    static List<string> Figures(string[] all, WaveGuest? guest, int level, int wave, Random chance)
    {
        int turn = (level * 3 + wave * 5 + chance.Next(2)) % all.Length;
        if (guest != null)
            return [Around(guest.Place, all, turn)];
        int count = IsBossLevel(level) ? 2 : wave >= 9 || (wave >= 4 && chance.Next(100) < 6 * wave) ? 3 : 2;
        List<string> chosen = [];
        for (int i = 0; i < count; i++)
            chosen.Add(Beside(chosen, all, turn + i * (1 + level % 5)));
        return chosen;
    }

    /// <summary>From that place on, the first formation that does not stand where the last one does: a heap is no figure.</summary>
    static string Beside(List<string> chosen, string[] all, int from)
    {
        const int Shared = 2;
        IEnumerable<string> inTurn = InTurn(all, from);
        return inTurn.FirstOrDefault(name => chosen.Count == 0
            || (Formations[name].InTheWayOf(Formations[chosen[^1]]) <= Shared && !chosen.Exists(other => other == name || Formations[name].FliesWith(Formations[other])))) ?? inTurn.First();
    }

    /// <summary>A guest is seen only where nobody else stands.</summary>
    static string Around(Vector2 guest, string[] all, int from) => InTurn(all, from).MinBy(name => Formations[name].InTheWayOf(guest))!;

    static IEnumerable<string> InTurn(string[] all, int from) => Enumerable.Range(from, all.Length).Select(place => all[place % all.Length]);

    /// <summary>Numbers grow from one end to the other; of several choices separated by | chance takes one.</summary>
    static string Between(string from, string to, float progress, Random chance)
    {
        string[] choices = from.Split('|');
        if (choices.Length > 1 || from == to)
            return choices[chance.Next(choices.Length)];
        float a = Number(from), b = Number(to);
        return (a + (b - a) * progress).ToString("0.##", CultureInfo.InvariantCulture);
    }

    static T Loaded<T>(ref T? part) where T : class
    {
        if (part == null)
            Load();
        return part!;
    }

    static void Load()
    {
        (paths, formations) = FormationReader.Read(Assets.Text("Levels/Formations") ?? "", "Levels/Formations");
        Written.Clear();
        Regions.Clear();
        Strengths.Clear();
        Joins.Clear();
        Gifts.Clear();
        Parts.Clear();
        Plots.Clear();
        Riders.Clear();
        string text = Assets.Text("Levels/Campaign") ?? "";
        int level = 0, number = 0;
        foreach (string raw in text.Split('\n'))
        {
            number++;
            string line = raw.Split('#')[0].Trim();
            if (line == "")
                continue;
            try
            {
                level = ReadLine(line, level);
            }
            catch (Exception error) when (error is FormatException or IndexOutOfRangeException or KeyNotFoundException)
            {
                Log.Error($"Levels/Campaign:{number}: {error.Message} in \"{line}\"");
            }
        }
    }

    static int ReadLine(string line, int level)
    {
        string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        switch (words[0])
        {
            case "strength":
                Strengths.AddRange(words[1..].Select(Point));
                return level;
            case "join":
                Joins.AddRange(words[1..].Select(Point));
                return level;
            case "gifts":
                Gifts.AddRange(words[1..].Select(static word => (int)Number(word)));
                return level;
            case "plot":
                Plots.Add(words[1..]);
                return level;
            case "part":
                string[] own = words[2].Contains('=') || words[2] == Part.Guest ? [] : words[2].Split('|');
                if (own.SelectMany(static choice => choice.Split('+')).FirstOrDefault(name => !formations!.ContainsKey(name)) is { } missing)
                    throw new FormatException($"there is no formation \"{missing}\"");
                Parts[words[1]] = new Part(own, words[(own.Length > 0 ? 3 : 2)..]);
                return level;
            case "riders":
                Riders.Add(WavePlan.Read(string.Join(' ', words[1..])));
                return level;
            case "level":
                Written[(int)Number(words[1])] = [];
                usual = string.Join(' ', words.Skip(2).Where(static word => word.Contains('=')));
                return (int)Number(words[1]);
            case "region":
                string[] span = words[1].Split('-');
                Regions.Add(new Region((int)Number(span[0]), (int)Number(span[1]), words[2].Split('=')[1].Split(','), [.. words[3..].Select(Option)]));
                return 0;
            case "wave":
                // Rocks have a speed and a density of their own.
                WavePlan plan = WavePlan.Read(string.Join(' ', words[1].Contains('=') ? words[1..] : [words[1], usual, .. words[2..]]));
                if (Array.Find(plan.Formations, name => !formations!.ContainsKey(name)) is { } unknown)
                    throw new FormatException($"there is no formation \"{unknown}\"");
                Written[level].Add(plan);
                return level;
            default:
                throw new FormatException($"unknown word \"{words[0]}\"");
        }
    }

    static (float, float) Point(string word) => (Number(word.Split('=')[0]), Number(word.Split('=')[1]));

    static (string, string, string) Option(string word)
    {
        string[] halves = word.Split('=');
        string[] ends = halves[1].Split("..");
        return (halves[0], ends[0], ends[^1]);
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
