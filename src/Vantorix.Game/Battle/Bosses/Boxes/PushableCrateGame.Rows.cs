using System.Collections;

namespace Vantorix.Game;

// Detects rows of aligned crates, explodes them and pays their rewards.
public partial class PushableCrateGame
{
    /// <summary>
    /// Explodes the row of a crate if it is complete: if enough other columns have a crate at about the same height.
    /// </summary>
    public void ExplodeRowIfComplete(PushableCrate pushedCrate)
    {
        List<PushableCrate> row = FindRow(pushedCrate.Transform.Position.Y);
        if (row.Count < MinAlignedCrateCount || IsRowExploding || BattleManager.Instance is not { } battle)
            return;
        List<CrateRowReward> rewards = FindEarnedRewards(row);
        if (rewards.Count == 0)
            return;
        IsRowExploding = true;
        RowLine.GameObject.SetActive(true);
        RowLine.Points = [.. row.Select(static crate => crate.Transform.Position)];
        row.ForEach(static crate => crate.ChargeExplosion());
        Vector2 middle = new(0, row.Average(static crate => crate.Transform.Position.Y));
        // Runs on the battle, so that the row pays even if the boss dies meanwhile.
        battle.StartRoutine(ExplodeAndPay(rewards, middle));
    }

    /// <summary>
    /// Returns the crates at about this height from left to right. If a column has several, only the highest counts.
    /// </summary>
    List<PushableCrate> FindRow(float height) =>
        [
            .. Crates
                .Where(crate => MathF.Abs(crate.Transform.Position.Y - height) <= MaxAlignGap)
                .GroupBy(static crate => crate.Column)
                .OrderBy(static column => column.Key)
                .Select(static column => column.MaxBy(static crate => crate.Transform.Position.Y)!),
        ];

    /// <summary>Returns the rewards whose sprites the row contains.</summary>
    List<CrateRowReward> FindEarnedRewards(List<PushableCrate> row)
    {
        Dictionary<Sprite, int> spriteCounts = row.GroupBy(static crate => crate.SymbolRenderer.Sprite!)
            .ToDictionary(static group => group.Key, static group => group.Count());
        return Rewards.FindAll(reward => reward.IsEarnedBy(spriteCounts));
    }

    IEnumerator ExplodeAndPay(List<CrateRowReward> rewards, Vector2 middle)
    {
        SoundManager.Instance.PlayEffect(ExplosionChargeSound);
        yield return Wait.Seconds(RowExplosionSeconds);
        KillSmallEnemies();
        // In a battle that has just ended, the crates of the row are still there. If the minigame has ended, too, all
        // others go with them.
        bool hasGameEnded = !GameObject.IsActive;
        foreach (PushableCrate crate in Crates.ToArray())
        {
            if (crate.IsAboutToExplode || hasGameEnded)
                crate.ExplodeAndDespawn();
        }
        IsRowExploding = false;
        if (RowLine.Exists())
            RowLine.GameObject.SetActive(false);
        rewards.ForEach(reward => PayReward(reward, middle));
    }

    /// <summary>Destroys all small enemies, which includes the crates, while the battle goes on.</summary>
    static void KillSmallEnemies()
    {
        const int FatalDamage = 999999;
        if (!BattleManager.IsPlaying)
            return;
        SoundManager.Instance.PlayEffect(Sounds.Bomb);
        BattleCamera.Instance?.ShakeCamera();
        foreach (Enemy enemy in Battlefield.Enemies.ToArray())
        {
            if (enemy is { IsBossOrPart: false, IsMiniBoss: false, GameObject.IsActive: true })
                enemy.TakePureDamage(FatalDamage);
        }
    }

    /// <summary>Lets the tokens of a reward fly to the ship, and credits what they are worth at once.</summary>
    void PayReward(CrateRowReward reward, Vector2 position)
    {
        PlayRewardEffects(reward.Tier, position);
        int tokenCount = GameRandom.Range(reward.TokenCountRange[0], reward.TokenCountRange[1] + 1);
        for (int i = 0; i < tokenCount; i++)
        {
            CrateRewardToken token = Pools.Spawn<CrateRewardToken>(TokenTemplate, position, GameRandom.Range(-70, 70));
            token.IconRenderer.Sprite = reward.TokenSprite;
        }
        BossGameRewards.Pay(gold: reward.GoldPerToken * tokenCount, crystals: reward.CrystalsPerToken * tokenCount);
    }

    void PlayRewardEffects(int tier, Vector2 position)
    {
        if (tier < RewardSoundsByTier.Length)
            SoundManager.Instance.PlayEffect(RewardSoundsByTier[tier]);
        ParticleSystem? effect = RewardEffectsByTier.ElementAtOrDefault(tier);
        if (effect.Exists())
        {
            effect.Transform.Position = position;
            effect.Play();
        }
    }
}
