namespace Vantorix.Game;

/// <summary>
/// Lasers on a wheel that an animation clip switches together: first the warning lines, then the beams.
/// </summary>
public partial class MGLaserWheel : Component
{
    public GameObject? charge;

    readonly List<GameObject> lasers = [];
    readonly List<GameObject> pointers = [];

    protected override void Wake()
    {
        foreach (Transform beam in Transform.Children)
        {
            if (beam.Find("Fire") is not { } fire || beam.Find("Warn") is not { } line)
                continue;
            lasers.Add(fire.GameObject);
            pointers.Add(line.GameObject);
        }
        HideAll();
    }

    public void HideAll() => Switch(false, false);

    public void ShowPointers() => Switch(true, false);

    public void ShowLasers() => Switch(false, true);

    void Switch(bool aims, bool burns)
    {
        charge?.SetActive(aims);
        pointers.ForEach(line => line.SetActive(aims));
        lasers.ForEach(laser => laser.SetActive(burns));
    }
}
