using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Two posts that slide apart, with lightning that flashes on and off between them until one post is shot.
/// </summary>
public sealed class HeroTrapWall : Component
{
    const float SlideTime = 2;
    const float WarningSeconds = 0.7f;

    /// <summary>
    /// Distance that each post slides, and seconds that the lightning stays on and off; 0 disables the lightning.
    /// </summary>
    public float posX = 3;
    public float timeHide = 2;
    public Transform posDie1 = null!;
    public Transform posDie2 = null!;
    public GameObject thunderLine = null!;

    /// <summary>Thin line shown before each strike as a warning.</summary>
    public GameObject? warnLine;

    protected override void OnEnable()
    {
        thunderLine.SetActive(false);
        warnLine?.SetActive(false);
        foreach (Transform post in new[] { posDie1, posDie2 })
        {
            post.LocalPosition = Vector2.Zero;
            post.GameObject.SetActive(true);
        }
        posDie1.TweenLocalX(-posX, SlideTime);
        posDie2.TweenLocalX(posX, SlideTime);
        if (timeHide > 0)
            StartRoutine(RunLightningCycle());
    }

    protected override void Update()
    {
        if (posDie1.GameObject.ActiveSelf && posDie2.GameObject.ActiveSelf)
            return;
        foreach (Transform post in new[] { posDie1, posDie2 })
            BattleEffects.Spawn("FxEnemyBombDestroy", post.Position);
        Pools.Despawn(GameObject);
    }

    IEnumerator RunLightningCycle()
    {
        yield return Wait.Seconds(SlideTime);
        while (true)
        {
            warnLine?.SetActive(true);
            yield return Wait.Seconds(WarningSeconds);
            warnLine?.SetActive(false);
            thunderLine.SetActive(true);
            yield return Wait.Seconds(timeHide);
            thunderLine.SetActive(false);
            yield return Wait.Seconds(timeHide - WarningSeconds);
        }
    }
}
