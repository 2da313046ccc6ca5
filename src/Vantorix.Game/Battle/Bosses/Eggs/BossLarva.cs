namespace Vantorix.Game;

/// <summary>
/// Lets a hatched boss begin as a larva, which takes extra damage. Once it has grown up, it has full health again.
/// </summary>
public sealed class BossLarva : Component
{
    public float Seconds = 5;

    /// <summary>Factor by which damage to the parts counts against the larva's own health.</summary>
    public float DamageFactor = 10;

    public bool IsLarva { get; private set; }

    BossController Boss => Get<BossController>()!;

    protected override void OnDisable() => CancelCalls();

    public void Begin()
    {
        IsLarva = true;
        Boss.PartLossFactor = DamageFactor;
        Boss.BodyAnimator?.Play("LarvaIntro");
        CallLater(nameof(GrowUp), Seconds);
    }

    public void GrowUp()
    {
        IsLarva = false;
        Boss.PartLossFactor = 1;
        if (Boss.Health > 0 && Boss.Health < Boss.MaxHealth)
            Boss.SetHealth(Boss.MaxHealth);
        Boss.BodyAnimator?.Play("Intro");
    }
}
