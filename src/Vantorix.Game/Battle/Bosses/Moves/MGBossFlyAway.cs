namespace Vantorix.Game;

/// <summary>
/// Lets a boss flee after one of its phases: it says a line and flies out of the battle. It then counts as beaten, with
/// all rewards.
/// </summary>
public class MGBossFlyAway : Component
{
    public MGBossController boss = null!;

    /// <summary>The boss's body, which is detached from the boss during the flight.</summary>
    public GameObject? body;

    public static void EnableFor(MGBossController boss, int phase)
    {
        boss.flyAwayPhases = [.. Enumerable.Range(0, phase + 1).Select(index => index == phase)];
        boss.objFlyAway = boss.anim!.GetOrAdd<MGBossFlyAway>();
        boss.objFlyAway.boss = boss;
    }

    public void Begin(GameObject fleeingBody)
    {
        body = fleeingBody;
        if (Get<MGBossDialog>() is not { } speech)
            return;
        speech.strContent = "boss_flees";
        speech.Show();
    }

    /// <summary>Called by the flight animation at its end.</summary>
    public void OnFinish()
    {
        boss.templateDeadExplosion = "";
        boss.deadExpPieces.Clear();
        boss.childModules.Clear();
        boss.ForceKill();
        body?.Destroy();
    }
}
