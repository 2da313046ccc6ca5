using System.Collections;

namespace Vantorix.Game;

/// <summary>Sprays now and then, after a warning. Meanwhile its enemy turns slowly.</summary>
public sealed class NSpray : Component
{
    const float ShortestRest = 4, LongestRest = 7, ShortestSpray = 1, LongestSpray = 3;

    /// <summary>From the warning to the end of the spray.</summary>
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

    /// <summary>Ice and pulses end it as they hold guns.</summary>
    protected override void Update()
    {
        if (!isSpraying || !IsSilenced)
            return;
        EndSpray();
        startSpray();
    }

    /// <summary>Never two rhythms at once.</summary>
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
            yield return Wait.Seconds(Rng.Range(ShortestRest, LongestRest));
            yield return Wait.Until(() => !IsSilenced);
            isSpraying = true;
            if (warnObj != null && warnDur > 0)
            {
                warnObj.SetActive(true);
                yield return Wait.Seconds(warnDur);
                warnObj.SetActive(false);
            }
            sprayobj.SetActive(true);
            yield return Wait.Seconds(Rng.Range(ShortestSpray, LongestSpray));
            isSpraying = false;
            sprayobj.SetActive(false);
        }
    }
}
