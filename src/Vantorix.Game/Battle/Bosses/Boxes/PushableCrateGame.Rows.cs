using System.Collections;

namespace Vantorix.Game;

// Detects rows of aligned crates, explodes them and pays their rewards.
public partial class PushableCrateGame
{
    public int MinAlignedCrateCount = 4;

    /// <summary>Largest difference in height at which crates still count as aligned.</summary>
    public float MaxAlignGap = 0.5f;

    /// <summary>Connects the crates of an exploding row.</summary>
    public LineRenderer RowLine = null!;
    public List<CrateRowReward> Rewards = [];

    /// <summary>The rewards of the exploding row.</summary>
    public readonly List<CrateRowReward> EarnedRewards = [];
    public bool IsRowExploding;
    public string ExplosionChargeSound = "charge";
    public ParticleSystem[] RewardEffectsByTier = [];
    public string[] RewardSoundsByTier = [];

    /// <summary>
    /// Explodes the row of a crate if it is complete: if enough other columns have a crate at about the same height.
    /// Returns the crates of the row from left to right, or null if it is incomplete.
    /// </summary>
    public List<PushableCrate>? TryExplodeRow(PushableCrate target)
    {
        float height = target.Transform.Position.Y;
        List<PushableCrate> row =
        [
            .. Crates
                .Where(crate => MathF.Abs(crate.Transform.Position.Y - height) <= MaxAlignGap)
                .GroupBy(static crate => crate.Column)
                .OrderBy(static column => column.Key)
                .Select(static column => column.MaxBy(static crate => crate.Transform.Position.Y)!),
        ];
        if (row.Count < MinAlignedCrateCount)
            return null;
        Explode(row);
        return row;
    }

    /// <summary>
    /// Charges the explosion of a row, which follows two seconds later. Nothing happens if the row earns no reward, or
    /// while another one is exploding.
    /// </summary>
    public void Explode(List<PushableCrate> row)
    {
        if (IsRowExploding || BattleManager.Instance is not { } battle)
            return;
        CollectEarnedRewards(row);
        if (EarnedRewards.Count == 0)
            return;
        IsRowExploding = true;
        RowLine.GameObject.SetActive(true);
        RowLine.Points = [.. row.Select(static crate => crate.Transform.Position)];
        row.ForEach(static crate => crate.ChargeExplosion());
        // Runs on the battle, so that the row pays even if the boss dies meanwhile.
        battle.StartRoutine(FinishRowExplosion());
    }

    /// <summary>Fills the list of earned rewards with those whose sprites the row contains.</summary>
    public void CollectEarnedRewards(List<PushableCrate> row)
    {
        EarnedRewards.Clear();
        Dictionary<Sprite, int> spriteCounts = row.GroupBy(static crate => crate.SymbolRenderer.Sprite!)
            .ToDictionary(static group => group.Key, static group => group.Count());
        EarnedRewards.AddRange(Rewards.Where(reward => reward.IsEarnedBy(spriteCounts)));
        Vector2 middle = new(0, row.Average(static crate => crate.Transform.Position.Y));
        EarnedRewards.ForEach(reward => reward.Position = middle);
    }

    IEnumerator FinishRowExplosion()
    {
        SoundManager.Instance.PlayEffect(ExplosionChargeSound);
        yield return Wait.Seconds(RowExplosionSeconds);
        KillSmallEnemies();
        // Crates of the exploding row must go even if the battle is over and the bomb did nothing. If the minigame has
        // ended, all crates go.
        foreach (PushableCrate crate in Crates.ToArray())
        {
            if (crate.IsAboutToExplode || !GameObject.IsActive)
                crate.ExplodeAndDespawn();
        }
        IsRowExploding = false;
        if (RowLine.Exists())
            RowLine.GameObject.SetActive(false);
        EarnedRewards.ForEach(PayReward);
    }

    public static void KillSmallEnemies()
    {
        const int FatalDamage = 999999;
        if (!BattleManager.IsPlaying)
            return;
        SoundManager.Instance.PlayEffect(Sounds.Bomb);
        BattleCamera.Instance?.ShakeCamera(new BattleCamera.ShakeSettings());
        foreach (Enemy enemy in Battlefield.Enemies.ToArray())
        {
            if (enemy is { IsBossOrPart: false, IsMiniBoss: false, GameObject.IsActive: true })
                enemy.TakePureDamage(FatalDamage);
        }
    }

    /// <summary>Lets the tokens of a reward fly to the ship, and credits what they are worth at once.</summary>
    void PayReward(CrateRowReward reward)
    {
        PlayRewardEffects(reward);
        int tokenCount = GameRandom.Range(reward.TokenCountRange[0], reward.TokenCountRange[1] + 1);
        for (int i = 0; i < tokenCount; i++)
        {
            CrateRewardToken token = Pools.Spawn<CrateRewardToken>(
                TokenTemplate,
                reward.Position,
                GameRandom.Range(-70, 70)
            );
            token.IconRenderer.Sprite = reward.TokenSprite;
        }
        ExpertItemPicker.PayBattleRewards(
            gold: reward.GoldPerToken * tokenCount,
            crystals: reward.CrystalsPerToken * tokenCount
        );
    }

    /// <summary>Plays the sound and the effect of a reward.</summary>
    void PlayRewardEffects(CrateRowReward reward)
    {
        if (reward.Tier < RewardSoundsByTier.Length)
            SoundManager.Instance.PlayEffect(RewardSoundsByTier[reward.Tier]);
        ParticleSystem? effect = RewardEffectsByTier.ElementAtOrDefault(reward.Tier);
        if (effect.Exists())
        {
            effect.Transform.Position = reward.Position;
            effect.Play();
        }
    }
}

/// <summary>A reward, and the sprites that a row must contain to earn it.</summary>
public sealed class CrateRowReward
{
    public RequiredSymbol[] RequiredSymbols = [];

    /// <summary>Minimum and maximum number of tokens.</summary>
    public int[] TokenCountRange = [1, 1];
    public Sprite? TokenSprite;

    /// <summary>Decides which effect and sound announce the reward.</summary>
    public int Tier;
    public int GoldPerToken;
    public int CrystalsPerToken;

    /// <summary>The middle of the row that has earned the reward.</summary>
    internal Vector2 Position;

    /// <param name="spriteCounts">How many crates of the row show each sprite.</param>
    public bool IsEarnedBy(Dictionary<Sprite, int> spriteCounts) =>
        Array.TrueForAll(RequiredSymbols, wanted => spriteCounts.GetValueOrDefault(wanted.Sprite) >= wanted.CrateCount);
}

/// <summary>A sprite, and how many crates of a row must show it.</summary>
public sealed class RequiredSymbol
{
    public Sprite Sprite = null!;
    public int CrateCount;
}
