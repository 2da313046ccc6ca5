namespace Vantorix.Game;

/// <summary>
/// Lets a boss flee after one of its phases: it says a line and flies out of the battle. It then counts as beaten, with
/// all rewards.
/// </summary>
public class BossEscape : Component
{
    public BossController Boss = null!;

    /// <summary>The boss's body, which is detached from the boss during the flight.</summary>
    public GameObject? FleeingBody;

    public static void EnableFor(BossController boss, int phase)
    {
        boss.FleesAfterPhase = new bool[phase + 1];
        boss.FleesAfterPhase[phase] = true;
        boss.Escape = boss.BodyAnimator!.GetOrAdd<BossEscape>();
        boss.Escape.Boss = boss;
    }

    public void Begin(GameObject fleeingBody)
    {
        FleeingBody = fleeingBody;
        if (Get<BossSpeech>() is not { } speech)
            return;
        speech.TextKey = "boss_flees";
        speech.Show();
    }

    /// <summary>Called by the flight animation at its end.</summary>
    public void OnFinish()
    {
        Boss.DeathExplosionTemplate = "";
        Boss.DeathPieces.Clear();
        Boss.ChildParts.Clear();
        Boss.KillWithoutAnimation();
        FleeingBody?.Destroy();
    }
}
