using System.Collections;

namespace Vantorix.Game;

/// <summary>Ends a boss battle when the last of its bosses disappears.</summary>
public class CampaignBoss : Component
{
    public static readonly List<CampaignBoss> linkedBosses = [];

    static CampaignBoss() => World.OnSceneEnd(linkedBosses.Clear);

    protected override void OnEnable()
    {
        linkedBosses.AddDistinct(this);
        if (GameManager.Instance is { isBossWorld: true })
            StartRoutine(Roar());
    }

    static IEnumerator Roar()
    {
        while (true)
        {
            yield return Wait.Seconds(5);
            SoundManager.Instance.PlaySoundFx("boss-roar");
        }
    }

    /// <summary>
    /// Whether the boss rush is won. A large boss may disappear without having died, but a mini-boss that has appeared
    /// never does.
    /// </summary>
    static bool IsRushWon(GameManager battle) =>
        battle.bossRushDied
        || RushState.bossRushType == BossRushType.MiniBoss && BossRushGameManager.Instance is { HasMetBoss: true };

    protected override void OnDisable()
    {
        if (GameManager.Instance is not { } battle)
            return;
        bool endsWithBosses = battle.bossCampaign || battle.isBossWorld || battle.isClanBoss;
        if (!endsWithBosses && !(battle.bossRush && IsRushWon(battle)))
            return;
        linkedBosses.Remove(this);
        if (World.IsQuitting || Scenes.IsUnloading)
            return;
        if (linkedBosses.Exists(static boss => boss.IsAlive() && boss.IsActiveAndEnabled))
            return;
        MGDebug.Log("bosses", "---WaitWin");
        battle.OnFieldCleared();
    }
}
