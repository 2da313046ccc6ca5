using System.Collections;

namespace Vantorix.Game;

// Detects rows of aligned boxes, explodes them and pays their rewards.
public partial class MGPushableBoxManager
{
    public int minAlignedBoxCount = 4;

    /// <summary>Largest difference in height at which boxes still count as aligned.</summary>
    public float maxAlignGap = 0.5f;
    public LineRenderer lrConnector = null!;
    public List<MGPushableBoxReward> rewards = [];
    public readonly List<MGPushableBoxReward> gotRewards = [];
    public bool isPlayingExpSeq;
    public string acCharge = "charge";

    /// <summary>Effects and sounds, indexed by reward tier.</summary>
    public ParticleSystem[] psRewardTiers = [];
    public string[] acRewardTiers = [];

    /// <summary>
    /// Explodes the boxes aligned with the target and returns them, one per column from left to right; null if the row
    /// is incomplete.
    /// </summary>
    public List<MGPushableBox>? CheckAlignedBox(MGPushableBox target)
    {
        float height = target.Transform.Position.Y;
        List<MGPushableBox> row =
        [
            .. boxes
                .Where(box => MathF.Abs(box.Transform.Position.Y - height) <= maxAlignGap)
                .GroupBy(static box => box.boxIndex)
                .OrderBy(static column => column.Key)
                .Select(static column => column.MaxBy(static box => box.Transform.Position.Y)!),
        ];
        if (row.Count < minAlignedBoxCount)
            return null;
        Explode(row);
        return row;
    }

    public void Explode(List<MGPushableBox> row)
    {
        if (isPlayingExpSeq || GameManager.Instance is not { } battle)
            return;
        CheckSlotMachine(row);
        if (gotRewards.Count == 0)
            return;
        isPlayingExpSeq = true;
        lrConnector.GameObject.SetActive(true);
        lrConnector.Points = [.. row.Select(static box => box.Transform.Position)];
        row.ForEach(static box => box.PlayExpSeq());
        // Runs on the battle, so that the row pays even if the boss dies meanwhile.
        battle.StartRoutine(ExpSeq());
    }

    public void CheckSlotMachine(List<MGPushableBox> row)
    {
        gotRewards.Clear();
        Dictionary<Sprite, int> spriteCounts = row.GroupBy(static box => box.srSlot.Sprite!)
            .ToDictionary(static group => group.Key, static group => group.Count());
        gotRewards.AddRange(rewards.Where(reward => reward.Check(spriteCounts)));
        Vector2 middle = new(0, row.Average(static box => box.Transform.Position.Y));
        gotRewards.ForEach(reward => reward.pos = middle);
    }

    IEnumerator ExpSeq()
    {
        SoundManager.Instance.PlaySoundFx(acCharge);
        yield return Wait.Seconds(expSeqDuration);
        DropBomb();
        // Boxes of the exploding row must go even if the battle is over and the bomb did nothing. If the minigame has
        // ended, all boxes go.
        foreach (MGPushableBox box in boxes.ToArray())
        {
            if (box.IsAboutToExplode || !GameObject.Active)
                box.Burst();
        }
        isPlayingExpSeq = false;
        if (lrConnector.IsAlive())
            lrConnector.GameObject.SetActive(false);
        gotRewards.ForEach(Reward);
    }

    public static void DropBomb()
    {
        if (!GameManager.isPlaying)
            return;
        SoundManager.Instance.PlaySoundFx(Sounds.SOUND_BOMB);
        CameraFollow.Instance?.ShakeCamera(true, 1, 0.5f, 10, 90, false, true);
        foreach (Enemy enemy in GameManager.aliveEnemies.ToArray())
        {
            if (enemy is { boss: false, enemyOld: false, GameObject.Active: true })
                enemy.TakePureDamage(999999);
        }
    }

    void Reward(MGPushableBoxReward reward)
    {
        if (reward.tier < acRewardTiers.Length)
            SoundManager.Instance.PlaySoundFx(acRewardTiers[reward.tier]);
        ParticleSystem? effect = psRewardTiers.ElementAtOrDefault(reward.tier);
        if (effect.IsAlive())
        {
            effect.Transform.Position = reward.pos;
            effect.Play();
        }
        int count = Rng.Range(reward.rewardCount[0], reward.rewardCount[1] + 1);
        for (int i = 0; i < count; i++)
        {
            MGPushableBoxRewardObject token = Pools.Spawn<MGPushableBoxRewardObject>(
                tokenTemplate,
                reward.pos,
                Rng.Range(-70, 70)
            );
            token.sr.Sprite = reward.rewardSprite;
        }
        const int GoldId = 0;
        const int CrystalId = 1;
        List<(int Id, int Count)> payment = [(GoldId, reward.gold * count), (CrystalId, reward.crystals * count)];
        payment.RemoveAll(static item => item.Count <= 0);
        ItemManager.AddToInventory(payment);
    }
}

/// <summary>A reward, and the sprites that a row must contain to earn it.</summary>
public sealed class MGPushableBoxReward
{
    public MGSpriteCombination[] requirements = [];

    /// <summary>Minimum and maximum number of tokens.</summary>
    public int[] rewardCount = [1, 1];
    public Sprite? rewardSprite;
    public int tier;

    /// <summary>Gold and crystals per token.</summary>
    public int gold;
    public int crystals;

    internal Vector2 pos;

    public bool Check(Dictionary<Sprite, int> spriteCounts) =>
        Array.TrueForAll(requirements, wanted => spriteCounts.GetValueOrDefault(wanted.sprite) >= wanted.count);
}

/// <summary>A sprite, and how many boxes of a row must show it.</summary>
public sealed class MGSpriteCombination
{
    public Sprite sprite = null!;
    public int count;
}
