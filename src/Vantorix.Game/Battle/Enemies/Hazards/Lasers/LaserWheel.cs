/*
 * Collects the fire and warning parts of the child beams once, on waking; each public method then
 * sets the active state of all collected parts.
 */
namespace Vantorix.Game;

/// <summary>
/// Lasers on a wheel that an animation clip switches together: first the warning lines, then the beams.
/// </summary>
public partial class LaserWheel : Component
{
    readonly List<GameObject> lasers = [];
    readonly List<GameObject> warningLines = [];

    protected override void Wake()
    {
        foreach (Transform beam in Transform.Children)
        {
            // A child lacking either part is skipped entirely, so neither list gets half a beam.
            if (beam.Find("Fire") is not { } fire || beam.Find("Warning") is not { } line)
                continue;
            lasers.Add(fire.GameObject);
            warningLines.Add(line.GameObject);
        }
        HideAll();
    }

    public void HideAll() => SetActiveParts(isWarning: false, isFiring: false);

    public void ShowWarningLines() => SetActiveParts(isWarning: true, isFiring: false);

    public void ShowLasers() => SetActiveParts(isWarning: false, isFiring: true);

    /// <summary>
    /// Sets both lists on every call, so the public methods work in any order.
    /// </summary>
    void SetActiveParts(bool isWarning, bool isFiring)
    {
        warningLines.ForEach(line => line.SetActive(isWarning));
        lasers.ForEach(laser => laser.SetActive(isFiring));
    }
}
