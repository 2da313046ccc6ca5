using System.Collections;

namespace Vantorix.Game;

/// <summary>Sprays at random intervals, after a warning. Its enemy turns more slowly meanwhile.</summary>
public sealed class NSpray : Component
{
    const float MinRestSeconds = 4;
    const float MaxRestSeconds = 7;
    const float MinSpraySeconds = 1;
    const float MaxSpraySeconds = 3;

    /// <summary>Whether it sprays or shows the warning.</summary>
    public bool isSpraying;
    public GameObject sprayobj = null!;
    public float limitRotSpeed;
    public GameObject? warnObj;
    public float warnDur = 1;
    public bool sprayOnEnable;

    protected override void OnEnable()
    {
        if (sprayOnEnable)
            startSpray();
    }

    protected override void OnDisable() => EndSpray();

    void EndSpray()
    {
        isSpraying = false;
        sprayobj.SetActive(false);
        warnObj?.SetActive(false);
    }

    bool IsSilenced => GetInParent<Enemy>() is { isSilenced: true };

    /// <summary>Stops the spray while a freeze or an EMP keeps the enemy from firing.</summary>
    protected override void Update()
    {
        if (!isSpraying || !IsSilenced)
            return;
        EndSpray();
        startSpray();
    }

    /// <summary>Restarts the cycle, so that only one runs at a time.</summary>
    public void startSpray()
    {
        StopAllRoutines();
        if (GameObject.Active)
            StartRoutine(Run());
    }

    IEnumerator Run()
    {
        while (true)
        {
            yield return Wait.Seconds(Rng.Range(MinRestSeconds, MaxRestSeconds));
            yield return Wait.Until(() => !IsSilenced);
            isSpraying = true;
            if (warnObj != null && warnDur > 0)
            {
                warnObj.SetActive(true);
                yield return Wait.Seconds(warnDur);
                warnObj.SetActive(false);
            }
            sprayobj.SetActive(true);
            yield return Wait.Seconds(Rng.Range(MinSpraySeconds, MaxSpraySeconds));
            isSpraying = false;
            sprayobj.SetActive(false);
        }
    }
}
