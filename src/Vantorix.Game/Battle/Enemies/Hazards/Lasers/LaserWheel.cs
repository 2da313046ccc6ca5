namespace Vantorix.Game;

/// <summary>
/// Lasers on a wheel that an animation clip switches together: first the warning lines, then the beams.
/// </summary>
public partial class LaserWheel : Component
{
    public GameObject? ChargeEffect;

    readonly List<GameObject> lasers = [];
    readonly List<GameObject> warningLines = [];

    protected override void Wake()
    {
        foreach (Transform beam in Transform.Children)
        {
            if (beam.Find("Fire") is not { } fire || beam.Find("Warn") is not { } line)
                continue;
            lasers.Add(fire.GameObject);
            warningLines.Add(line.GameObject);
        }
        HideAll();
    }

    public void HideAll() => SetActiveParts(false, false);

    public void ShowWarningLines() => SetActiveParts(true, false);

    public void ShowLasers() => SetActiveParts(false, true);

    void SetActiveParts(bool aims, bool burns)
    {
        ChargeEffect?.SetActive(aims);
        warningLines.ForEach(line => line.SetActive(aims));
        lasers.ForEach(laser => laser.SetActive(burns));
    }
}
