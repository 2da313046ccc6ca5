namespace Vantorix.Game;

/// <summary>
/// A boss that does not stay for the end: after one of his phases he says a word and flies out of the battle. Then he counts as beaten,
/// and what he guarded is the player's.
/// </summary>
public class MGBossFlyAway : Component
{
    public MGBossController boss = null!;

    /// <summary>His body, free of the boss.</summary>
    public GameObject? body;

    public static void Teach(MGBossController boss, int phase)
    {
        boss.flyAwayPhases = [.. Enumerable.Range(0, phase + 1).Select(at => at == phase)];
        boss.objFlyAway = boss.anim!.GetOrAdd<MGBossFlyAway>();
        boss.objFlyAway.boss = boss;
    }

    public void Begin(GameObject free)
    {
        body = free;
        if (Get<MGBossDialog>() is not { } speech)
            return;
        speech.strContent = "boss_flees";
        speech.Show();
    }

    /// <summary>Said by the clip of his flight at its end.</summary>
    public void OnFinish()
    {
        boss.templateDeadExplosion = "";
        boss.deadExpPieces.Clear();
        boss.childModules.Clear();
        boss.ForceKill();
        body?.Destroy();
    }
}
