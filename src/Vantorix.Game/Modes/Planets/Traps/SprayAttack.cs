using System.Collections;

namespace Vantorix.Game;

/// <summary>Sprays at random intervals, after a warning. Its enemy turns more slowly meanwhile.</summary>
public sealed class SprayAttack : Component
{
    const float MinRestSeconds = 4;
    const float MaxRestSeconds = 7;
    const float MinSpraySeconds = 1;
    const float MaxSpraySeconds = 3;

    public GameObject Spray = null!;
    public float TurnRateWhileSpraying;
    public GameObject? WarningMark;
    public float WarningSeconds = 1;

    /// <summary>Whether it sprays or shows the warning.</summary>
    internal bool IsAttacking { get; private set; }

    /// <summary>Whether a freeze or an EMP keeps the enemy from firing.</summary>
    bool IsSilenced => GetInParent<Enemy>() is { Guns.IsSilenced: true };

    protected override void OnDisable() => EndAttack();

    protected override void Update()
    {
        if (!IsAttacking || !IsSilenced)
            return;
        EndAttack();
        RestartSprayCycle();
    }

    void EndAttack()
    {
        IsAttacking = false;
        Spray.SetActive(false);
        WarningMark?.SetActive(false);
    }

    /// <summary>Restarts the cycle, so that only one runs at a time.</summary>
    public void RestartSprayCycle()
    {
        StopAllRoutines();
        if (GameObject.IsActive)
            StartRoutine(SprayPeriodically());
    }

    IEnumerator SprayPeriodically()
    {
        while (true)
        {
            yield return Wait.Seconds(GameRandom.Range(MinRestSeconds, MaxRestSeconds));
            yield return Wait.Until(() => !IsSilenced);
            IsAttacking = true;
            if (WarningMark != null && WarningSeconds > 0)
            {
                WarningMark.SetActive(true);
                yield return Wait.Seconds(WarningSeconds);
                WarningMark.SetActive(false);
            }
            Spray.SetActive(true);
            yield return Wait.Seconds(GameRandom.Range(MinSpraySeconds, MaxSpraySeconds));
            EndAttack();
        }
    }
}
