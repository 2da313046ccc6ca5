using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The campaign's waves, made on demand: the first levels as their author wrote them,
/// the others grown by rules from the same formations.
/// </summary>
public static class LevelLibrary
{
    sealed record Region(int From, int To, string[] Formations, List<(string Name, string From, string To)> Options);

    static readonly Dictionary<int, List<WavePlan>> Written = [];
    static readonly List<Region> Regions = [];
    static readonly List<(float Level, float Strength)> Strengths = [];
    static readonly List<int> Gifts = [];
    static readonly List<WavePlan> Riders = [];
    static Dictionary<string, EntryPath>? paths;
    static Dictionary<string, Formation>? formations;

    public static IReadOnlyDictionary<string, EntryPath> Paths => Loaded(ref paths);
    public static IReadOnlyDictionary<string, Formation> Formations => Loaded(ref formations);

    /// <summary>Boss levels count their boss as the last wave.</summary>
    public static int WaveCount(int level) => level switch { <= 2 => 5, 3 => 7, 4 => 9, _ => 10 };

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
        for (int i = 1; i < Strengths.Count; i++)
        {
            (float Level, float Strength) a = Strengths[i - 1], b = Strengths[i];
            if (at <= b.Level || i == Strengths.Count - 1)
                return a.Strength + (b.Strength - a.Strength) * (at - a.Level) / (b.Level - a.Level);
        }
        return 10;
    }

    /// <summary>Waves count from 1.</summary>
    public static WaveData Wave(int level, int wave) =>
        WaveBuilder.Build(Plan(level, wave), Strength(level, wave), Gifts.ElementAtOrDefault(wave - 1), level * 100 + wave);

    /// <summary>Who crosses the campaign's field lives long enough to fill it. Among rocks the line of fire must soon be free.</summary>
    const float Sturdy = 1.7f;

    /// <summary>Those that cross the field in a wave. They are of the kinds that came before it, so that one tells them from the others.</summary>
    public static WaveData Outriders(int level, int wave, int squad)
    {
        int before = wave == 1 ? 2 : wave - 1;
        WavePlan now = Plan(level, wave), last = Plan(level, before);
        if (last.Rocks > 0)
            last = Plan(level, before - 1);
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
        return Written.TryGetValue(level, out List<WavePlan>? plans) && wave <= plans.Count ? plans[wave - 1] : Grow(level, wave);
    }

    /// <summary>The first waves are plain ones, and who must still face a boss is spared on the way.</summary>
    const int Plain = 3;

    /// <summary>Now and then somebody needs help on the way.</summary>
    const int RescueEvery = 6, RescueWave = 6;

    /// <summary>Others come along that no formation has.</summary>
    const int GuestEvery = 4, GuestWave = 8;

    /// <summary>What is left of the attacks of those around him: he is danger enough.</summary>
    const float BesideGuest = 0.5f;
    static readonly string[] Guests = ["mother", "clutch", "thrower", "flail", "comets", "sapper", "watcher", "pods", "mirror", "twins"];
    const float BeforeBoss = 0.5f;
    static readonly List<string> PlainOptions = ["big=0", "frost=0", "element=none", "bombs=0", "shield=0", "few=6"];

    static WavePlan Grow(int level, int wave)
    {
        Region region = Regions.Find(r => level >= r.From && level <= r.To) ?? Regions[^1];
        Random chance = new(level * 7919 + wave * 104729);
        bool rocks = (level % 3, wave) is (1, 4) or (2, 7);
        int turn = (level * 3 + wave * 5 + chance.Next(2)) % region.Formations.Length;
        // Later waves bring more, and the last one always does.
        bool isVisited = level % GuestEvery == 3 && wave == GuestWave;
        string guest = Guests[level / GuestEvery % Guests.Length];
        int count = isVisited ? 1 : IsBossLevel(level) ? 2 : wave >= 9 || (wave >= 4 && chance.Next(100) < 6 * wave) ? 3 : 2;
        List<string> chosen = [];
        for (int i = 0; i < count; i++)
            chosen.Add(isVisited ? Around(WaveGuest.Find(guest)!.Place, region.Formations, turn) : Beside(chosen, region.Formations, turn + i * (1 + level % 5)));
        WavePlan plan = WavePlan.Read(rocks ? $"rocks={13 + wave + level / 12}" : string.Join('+', chosen));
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
        if (isVisited)
        {
            plan.Set("guest=" + guest);
            plan.Calm(BesideGuest);
        }
        if (rocks)
        {
            plan.Set($"kind={string.Join(',', Enumerable.Range(0, 4).Select(_ => chance.Next(3)))}");
            plan.Set("every=4.3");
        }
        return plan;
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
        Gifts.Clear();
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
                Strengths.AddRange(words[1..].Select(w => w.Split('=')).Select(w => (Number(w[0]), Number(w[1]))));
                return level;
            case "gifts":
                Gifts.AddRange(words[1..].Select(static word => (int)Number(word)));
                return level;
            case "riders":
                Riders.Add(WavePlan.Read(string.Join(' ', words[1..])));
                return level;
            case "level":
                Written[(int)Number(words[1])] = [];
                return (int)Number(words[1]);
            case "region":
                string[] span = words[1].Split('-');
                Regions.Add(new Region((int)Number(span[0]), (int)Number(span[1]), words[2].Split('=')[1].Split(','), [.. words[3..].Select(Option)]));
                return 0;
            case "wave":
                WavePlan plan = WavePlan.Read(string.Join(' ', words[1..]));
                if (Array.Find(plan.Formations, name => !formations!.ContainsKey(name)) is { } unknown)
                    throw new FormatException($"there is no formation \"{unknown}\"");
                Written[level].Add(plan);
                return level;
            default:
                throw new FormatException($"unknown word \"{words[0]}\"");
        }
    }

    static (string, string, string) Option(string word)
    {
        string[] halves = word.Split('=');
        string[] ends = halves[1].Split("..");
        return (halves[0], ends[0], ends[^1]);
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
