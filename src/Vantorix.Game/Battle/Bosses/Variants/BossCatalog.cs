using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The campaign's bosses by number, each on three difficulties. data/Bosses/Campaign.txt defines the body and the
/// options of each boss, and explains the options in its first lines. The rules for health and speed on each difficulty
/// are here.
/// </summary>
public static class BossCatalog
{
    /// <summary>Intended seconds of a fight, unless the boss's options say something else.</summary>
    const float BossFightSeconds = 60;
    const float MiniBossFightSeconds = 28;

    /// <summary>
    /// Number of bodies. The first bosses have one each. Later bosses reuse them, and open the fight with an attack
    /// that is new for the body.
    /// </summary>
    const int BodyCount = 12;

    const int PhaseCount = 3;

    /// <summary>Factor on the bullet speed of pairs, because two bosses at once leave less room to dodge.</summary>
    const float PairBulletSpeedFactor = 0.85f;

    const int MiniBossLevelOffset = 600;
    const int MiniBossCount = 20;

    /// <summary>Number of the mini-bosses' bodies. Each group of this many mini-bosses has another palette.</summary>
    const int MiniBossBodyCount = 8;
    static readonly string[] MiniBossPalettes = ["", "blood-crimson", "blood-frost"];

    static (float Health, float BulletSpeed, float AnimationSpeed) GetFactors(int difficulty) =>
        difficulty switch
        {
            Difficulties.Normal => (1, 0.9f, 0.95f),
            Difficulties.Hard => (1.25f, 1.05f, 1.05f),
            _ => (1.55f, 1.2f, 1.15f),
        };

    /// <summary>A line of data/Bosses/Campaign.txt.</summary>
    sealed class Entry(string body, Dictionary<string, string> options)
    {
        public string Body => body;

        public string GetText(string name, string fallback = "") => options.GetValueOrDefault(name, fallback);

        public float GetNumber(string name, float fallback = 1) =>
            options.TryGetValue(name, out string? text) ? float.Parse(text, CultureInfo.InvariantCulture) : fallback;

        public int Copies => (int)GetNumber("copies");
        public string Palette => GetText("palette");
        public string Sign => GetText("sign");
    }

    static readonly Dictionary<int, Entry> Entries = [];

    static Dictionary<int, Entry> LoadedEntries
    {
        get
        {
            if (Entries.Count == 0)
                Load();
            return Entries;
        }
    }

    public static string GetWavePath(int boss, int difficulty) =>
        $"DataBossCampaign/LevelBoss{BossRecord.LevelsPerBoss * boss}-{difficulty}";

    public static string GetMiniBossWavePath(int boss) => $"DataBossCampaign/LevelBoss{MiniBossLevelOffset + boss}-1";

    public static string GetName(int boss) => Localize("txt_boss_name" + boss);

    /// <summary>
    /// Returns the key of the text that the boss says when its last phase begins. Bosses that reuse a body have texts
    /// of their own.
    /// </summary>
    public static string GetSpeechKey(string bossId, string body)
    {
        // Ids of campaign bosses are "B" and the boss's number.
        string digits = bossId == "" ? "" : bossId[1..];
        bool isNumbered = int.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out int boss);
        bool hasOwnText = isNumbered && boss > BodyCount && boss < GameNumbers.BossCount;
        return hasOwnText ? "boss_words_" + boss : "boss_says_" + body;
    }

    public static string GetBodyTemplate(int boss) => "Bosses/" + LoadedEntries[boss].Body;

    /// <summary>Returns a picture of the whole boss.</summary>
    public static Sprite GetPortrait(int boss) =>
        GetPortrait(LoadedEntries[boss].Body, LoadedEntries[boss].Sign, LoadedEntries[boss].Palette);

    public static Sprite GetPortrait(string body, string sign, string palette) =>
        Sprite.Load(GetPortraitPath(body, sign), palette == "" ? null : palette);

    static string GetPortraitPath(string body, string sign) => "bosses/portrait-" + (sign == "" ? body : sign);

    /// <summary>Returns the text keys of the boss's name and of what it says.</summary>
    public static IEnumerable<string> GetTextKeys(int boss) =>
        ["txt_boss_name" + boss, GetSpeechKey("B" + boss, LoadedEntries[boss].Body)];

    /// <summary>Returns what is wrong with a boss's data, or null. Used by the data check.</summary>
    public static string? FindError(int boss)
    {
        if (!LoadedEntries.TryGetValue(boss, out Entry? entry))
            return "is missing";
        if (!Templates.Exists(GetBodyTemplate(boss)))
            return $"uses the template {GetBodyTemplate(boss)}, which does not exist";
        string portrait = GetPortraitPath(entry.Body, entry.Sign);
        if (!Sprite.Exists(portrait))
            return $"needs the sprite \"{portrait}\", which does not exist";
        if (!Palettes.Exists(entry.Palette))
            return $"has the palette \"{entry.Palette}\", which does not exist";
        string trick = entry.GetText("trick");
        if (trick != "" && !BossTrick.Exists(trick))
            return $"has the trick \"{trick}\", which does not exist";
        for (int other = 1; other < boss; other++)
        {
            if (
                LoadedEntries.TryGetValue(other, out Entry? earlier)
                && earlier.Body == entry.Body
                && earlier.Sign == entry.Sign
            )
                return $"looks exactly like boss {other}; give one of them another sign";
        }
        return null;
    }

    static readonly string[] MiniBossPortraits =
    [
        "portrait-M1",
        "m2-gunner",
        "portrait-M3",
        "m4-mother",
        "m5-miner",
        "m6-golem",
        "m7-healer",
        "m8-stealth",
    ];

    public static Sprite GetMiniBossPortrait(int boss)
    {
        string palette = MiniBossPalettes[(boss - 1) / MiniBossBodyCount];
        return Sprite.Load(
            "bosses/" + MiniBossPortraits[(boss - 1) % MiniBossBodyCount],
            palette == "" ? null : palette
        );
    }

    public static void Register()
    {
        RegisterMiniBosses();
        for (int boss = LevelLibrary.FirstBoss; boss <= GameNumbers.BossCount; boss++)
        {
            for (int difficulty = Difficulties.Normal; difficulty <= Difficulties.Count; difficulty++)
                RegisterBoss(boss, difficulty);
        }
    }

    static void RegisterBoss(int boss, int difficulty) =>
        Templates.Register(
            GetWavePath(boss, difficulty),
            wave => ConfigureVariant(wave.Add<BossVariant>(), boss, difficulty)
        );

    /// <summary>Registers the mini-bosses, which reuse their bodies in other colours.</summary>
    static void RegisterMiniBosses()
    {
        for (int boss = 1; boss <= MiniBossCount; boss++)
            RegisterMiniBoss(boss);
    }

    static void RegisterMiniBoss(int boss) =>
        Templates.Register(
            GetMiniBossWavePath(boss),
            wave =>
            {
                BossVariant variant = wave.Add<BossVariant>();
                variant.Template = "Bosses/M" + ((boss - 1) % MiniBossBodyCount + 1);
                variant.FightSeconds = MiniBossFightSeconds;
                variant.Palette = MiniBossPalettes[(boss - 1) / MiniBossBodyCount];
                variant.MaxHealth = 1500;
            }
        );

    static void ConfigureVariant(BossVariant variant, int boss, int difficulty)
    {
        Entry entry = LoadedEntries[boss];
        variant.BossId = "B" + boss;
        variant.Template = GetBodyTemplate(boss);
        variant.Palette = entry.Palette;
        variant.Sign = entry.Sign;
        variant.HueAcrossField = entry.GetNumber("hue", 0);
        variant.ArrivalName = entry.GetText("comes");
        SetStrength(variant, entry, boss, difficulty);
        SetAttacks(variant, entry, boss, difficulty);
        variant.CopyCount = entry.Copies;
        variant.IsSurvivorReplaced = entry.GetText("becomes") == "one";
        variant.PairOffset = new Vector2(1.7f, 0);
        variant.PairMoveRangeFactor = 0.3f;
        variant.PairScale = 0.82f;
        variant.FleePhase = (int)entry.GetNumber("flees", -1);
        variant.ShieldGenerators = SplitList(entry.GetText("shield"));
        variant.RegrowsArms = entry.GetText("regrows") == "yes";
        variant.RematchShip = GetRematchShip(entry);
    }

    static RematchShip? GetRematchShip(Entry entry)
    {
        string help = entry.GetText("help");
        if (help == "")
            return new RematchShip(RematchHelp.HelpfulShip, RematchShip.SelectedSkin);
        return ParseNumbers(help).ToArray() is [var ship, var skin] ? new RematchShip(ship, skin) : null;
    }

    /// <summary>Sets health and speed. Later bosses are slightly faster, in addition to their own factors.</summary>
    static void SetStrength(BossVariant variant, Entry entry, int boss, int difficulty)
    {
        (float health, float bulletSpeed, float animationSpeed) = GetFactors(difficulty);
        variant.FightSeconds = entry.GetNumber("seconds", BossFightSeconds);
        variant.MaxHealth = MathF.Round(entry.GetNumber("health") * health / entry.Copies);
        variant.BulletSpeedFactor =
            (bulletSpeed + 0.002f * boss) * entry.GetNumber("bullets") * (entry.Copies > 1 ? PairBulletSpeedFactor : 1);
        variant.AnimationSpeedFactor = (animationSpeed + 0.0015f * boss) * entry.GetNumber("pace");
    }

    static void SetAttacks(BossVariant variant, Entry entry, int boss, int difficulty)
    {
        variant.BreathElement = Enum.Parse<ElementType>(entry.GetText("element", "None"));
        variant.TrickName = entry.GetText("trick");
        variant.OpensWithTrick = boss > BodyCount;
        variant.Traps = [.. SplitList(entry.GetText("traps")).Select(static name => BattleTrap.Find(name)!.Type)];
        variant.MainAttackRoundsRange = difficulty == Difficulties.Normal ? [1, 2] : [1, 1];
        variant.ExtraBulletSteps = difficulty - Difficulties.Normal;
        variant.BlockedAttacksByPhase = GetBlockedAttacks(entry, difficulty);
    }

    /// <summary>Returns the attacks of the body, by phase, that the boss does not use on this difficulty.</summary>
    static List<List<int>> GetBlockedAttacks(Entry entry, int difficulty)
    {
        List<List<int>> attacksByPhase = [];
        for (int phase = 0; phase < PhaseCount; phase++)
            attacksByPhase.Add([]);
        AddAttacks(attacksByPhase, entry.GetText("never"));
        if (difficulty < Difficulties.Hard)
            AddAttacks(attacksByPhase, entry.GetText("late"));
        if (difficulty < Difficulties.Crazy)
            AddAttacks(attacksByPhase, entry.GetText("last"));
        return attacksByPhase;
    }

    /// <summary>
    /// Adds the attacks of an option such as "1,2//3", which means attacks 1 and 2 in the first phase, and 3 in the
    /// last one.
    /// </summary>
    static void AddAttacks(List<List<int>> attacksByPhase, string option)
    {
        string[] phases = option.Split('/');
        for (int phase = 0; phase < Math.Min(phases.Length, PhaseCount); phase++)
            attacksByPhase[phase].AddRange(ParseNumbers(phases[phase]));
    }

    static string[] SplitList(string text) => text.Split(',', StringSplitOptions.RemoveEmptyEntries);

    static IEnumerable<int> ParseNumbers(string text) =>
        SplitList(text).Select(static number => int.Parse(number, CultureInfo.InvariantCulture));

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

    static void Load()
    {
        string[] lines = (Assets.ReadText("Bosses/Campaign") ?? "").Split('\n');
        foreach (string line in lines)
        {
            string withoutComment = line.Split('#')[0];
            string[] words = withoutComment.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0)
                continue;
            string number = words[0];
            string body = words[1];
            Dictionary<string, string> options = words
                .Skip(2)
                .Select(static word => word.Split('='))
                .ToDictionary(static option => option[0], static option => option[1]);
            ReportMistakes(number, options);
            Entries.Add(int.Parse(number, CultureInfo.InvariantCulture), new Entry(body, options));
        }
    }

    static void ReportMistakes(string boss, Dictionary<string, string> options)
    {
        if (int.Parse(boss, CultureInfo.InvariantCulture) > GameNumbers.BossCount)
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
}
