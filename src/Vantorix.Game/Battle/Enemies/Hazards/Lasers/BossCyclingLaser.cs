using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A laser that repeats a cycle of warning, firing and pausing. The cycle waits while the enemy that carries it cannot
/// fire.
/// </summary>
public partial class BossCyclingLaser : Component
{
    const float WarningSeconds = 2;

    public GameObject WarningLine = null!;
    public GameObject Beam = null!;
    public float StartDelay;
    public float PauseSeconds;
    public float FiringSeconds;

    protected override void Start() => StartRoutine(FireRepeatedly());

    IEnumerator FireRepeatedly()
    {
        yield return Wait.Seconds(StartDelay);
        while (true)
        {
            yield return Wait.Until(() => Get<Enemy>() is not { Guns.IsFireHeld: true });
            WarningLine.SetActive(true);
            yield return Wait.Seconds(WarningSeconds);
            WarningLine.SetActive(false);
            Beam.SetActive(true);
            yield return Wait.Seconds(FiringSeconds);
            Beam.SetActive(false);
            yield return Wait.Seconds(PauseSeconds);
        }
    }
}
