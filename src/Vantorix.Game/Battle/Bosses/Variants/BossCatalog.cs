using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The campaign's bosses by number, each on three difficulties. <see cref="BossEntry"/> reads what distinguishes them.
/// The rules for health and speed on each difficulty are here.
/// </summary>
public static class BossCatalog
{
    /// <summary>
    /// Each boss up to this one has a body of its own. Later bosses reuse these bodies, and open the fight with an
    /// attack that is new for the body.
    /// </summary>
    const int LastBossWithNewBody = 12;

    /// <summary>Factor on the bullet speed of pairs, because two bosses at once leave less room to dodge.</summary>
    const float PairBulletSpeedFactor = 0.85f;

    static (float Health, float BulletSpeed, float AnimationSpeed) GetFactors(int difficulty) =>
        difficulty switch
        {
            Difficulties.Normal => (1, 0.9f, 0.95f),
            Difficulties.Hard => (1.25f, 1.05f, 1.05f),
            _ => (1.55f, 1.2f, 1.15f),
        };

    public static string GetWavePath(int boss, int difficulty) =>
        $"BossWaves/LevelBoss{BossRecord.LevelsPerBoss * boss}-{difficulty}";

    public static string GetName(int boss) => Localize("boss_name_" + boss);

    /// <summary>
    /// Returns the key of the text that the boss says when its last phase begins. Bosses that reuse a body have texts
    /// of their own.
    /// </summary>
    public static string GetSpeechKey(string bossId, string body)
    {
        // Ids of campaign bosses are "B" and the boss's number.
        string digits = bossId == "" ? "" : bossId[1..];
        bool isNumbered = int.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out int boss);
        bool reusesBody = isNumbered && boss > LastBossWithNewBody && BossEntry.IsBodyUsedBefore(boss, body);
        return "boss_speech_" + (reusesBody ? digits : body);
    }

    /// <summary>Returns a picture of the whole boss.</summary>
    public static Sprite GetPortrait(int boss)
    {
        BossEntry entry = BossEntry.Get(boss);
        return GetPortrait(entry.Body, entry.Sign, entry.Palette);
    }

    public static Sprite GetPortrait(string body, string sign, string palette) =>
        Sprite.Load(GetPortraitPath(body, sign), palette == "" ? null : palette);

    internal static string GetPortraitPath(string body, string sign) => "bosses/portrait-" + (sign == "" ? body : sign);

    /// <summary>Returns the text keys of the boss's name and of what it says.</summary>
    public static IEnumerable<string> GetTextKeys(int boss) =>
        ["boss_name_" + boss, GetSpeechKey("B" + boss, BossEntry.Get(boss).Body)];

    /// <summary>Registers the waves of all bosses, each of which is created from a <see cref="BossVariant"/>.</summary>
    public static void Register()
    {
        MiniBossCatalog.Register();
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

    static void ConfigureVariant(BossVariant variant, int boss, int difficulty)
    {
        BossEntry entry = BossEntry.Get(boss);
        variant.BossId = "B" + boss;
        variant.Template = entry.Template;
        variant.Palette = entry.Palette;
        variant.Sign = entry.Sign;
        variant.HueAcrossField = entry.HueAcrossField;
        variant.ArrivalName = entry.ArrivalName;
        SetStrength(variant, entry, boss, difficulty);
        SetAttacks(variant, entry, boss, difficulty);
        variant.IsPair = entry.IsPair;
        variant.IsSurvivorReplaced = entry.IsSurvivorReplaced;
        variant.PairOffset = new Vector2(1.7f, 0);
        variant.PairMoveRangeFactor = 0.3f;
        variant.PairScale = 0.82f;
        variant.FleePhase = entry.FleePhase;
        variant.ShieldGenerators = entry.ShieldGenerators;
        variant.RegrowsArms = entry.RegrowsArms;
        variant.RematchShip = entry.ShipForRematch;
    }

    /// <summary>Sets health and speed. Later bosses are slightly faster, in addition to their own factors.</summary>
    static void SetStrength(BossVariant variant, BossEntry entry, int boss, int difficulty)
    {
        (float health, float bulletSpeed, float animationSpeed) = GetFactors(difficulty);
        variant.FightSeconds = entry.FightSeconds;
        variant.MaxHealth = MathF.Round(entry.Health * health / (entry.IsPair ? 2 : 1));
        variant.BulletSpeedFactor =
            (bulletSpeed + 0.002f * boss) * entry.BulletSpeedFactor * (entry.IsPair ? PairBulletSpeedFactor : 1);
        variant.AnimationSpeedFactor = (animationSpeed + 0.0015f * boss) * entry.AnimationSpeedFactor;
    }

    static void SetAttacks(BossVariant variant, BossEntry entry, int boss, int difficulty)
    {
        variant.BreathElement = entry.BreathElement;
        variant.TrickName = entry.TrickName;
        variant.OpensWithTrick = boss > LastBossWithNewBody;
        variant.Traps = entry.Traps;
        variant.MainAttackRoundsRange = difficulty == Difficulties.Normal ? [1, 2] : [1, 1];
        variant.ExtraBulletSteps = difficulty - Difficulties.Normal;
        variant.BlockedAttacksByPhase = entry.GetBlockedAttacks(difficulty);
    }
}
