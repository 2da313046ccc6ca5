namespace Vantorix.Game;

/// <summary>Lasers on a wheel, in three groups that its animation switches: the charge, the aiming lines, the beams.</summary>
public partial class MGLaserWheel : Component
{
    public GameObject? charge;
    public List<GameObject> lasers = [], pointers = [];
    public Transform? root;

    protected override void Wake()
    {
        foreach (BoxCollider beam in (root ?? Transform).GameObject.GetAllInChildren<BoxCollider>(inactive: true))
        {
            lasers.Add(beam.GameObject);
            if (beam.Transform.Parent?.Find("LaserPainter") is { } line)
                pointers.Add(line.GameObject);
        }
        HideAll();
    }

    void Switch(bool charges, bool aims, bool burns)
    {
        SwitchCharges(charges);
        SwitchPointers(aims);
        SwitchLasers(burns);
    }

    public void HideAll() => Switch(false, false, false);
    public void ShowCharges() => Switch(true, true, false);
    public void ShowPointers() => Switch(false, true, false);
    public void ShowLasers() => Switch(false, false, true);

    public void StartAnim()
    {
        SwitchPointers(false);
        SwitchLasers(false);
    }

    public void HideCharges() => SwitchCharges(false);
    public void HidePointers() => SwitchPointers(false);
    public void HideLasers() => SwitchLasers(false);

    public void SwitchCharges(bool on) => charge?.SetActive(on);
    public void SwitchPointers(bool on) => pointers.ForEach(line => line.SetActive(on));
    public void SwitchLasers(bool on) => lasers.ForEach(laser => laser.SetActive(on));
}
