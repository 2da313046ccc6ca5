using System.Collections;

namespace Vantorix.Game;

/// <summary>Ends a boss battle with the last boss of it that goes away.</summary>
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

    /// <summary>Great bosses may go without dying; small ones, once they have come, never do.</summary>
    static bool IsRushWon(GameManager battle) =>
        battle.bossRushDied || RushState.bossRushType == BossRushType.MiniBoss && BossRushGameManager.Instance is { HasMetBoss: true };

    protected override void OnDisable()
    {
        if (GameManager.Instance is not { } battle || !(battle.bossCampaign || battle.isBossWorld || battle.isClanBoss || battle.bossRush && IsRushWon(battle)))
            return;
        linkedBosses.Remove(this);
        if (World.IsQuitting || Scenes.IsUnloading || linkedBosses.Exists(static boss => boss.IsAlive() && boss.IsActiveAndEnabled))
            return;
        MGDebug.Log("bosses", "---WaitWin");
        battle.ClearField();
    }
}
