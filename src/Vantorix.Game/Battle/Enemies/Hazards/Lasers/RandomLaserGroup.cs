namespace Vantorix.Game;

/// <summary>
/// A fan of beams around one point. An animation controls each attack: it calls <see cref="ShowWarningLines"/>, then
/// <see cref="ShowBeams"/> and <see cref="StartRotating"/>. The number of beams, their widths and the direction in
/// which they turn are random.
/// </summary>
public partial class RandomLaserGroup : Component
{
    // Minimum and maximum of the random values.
    public int[] LaserCountRange = [4, 7];
    public float[] WidthRange = [2, 3];
    public float[] TurnDegreesRange = [360, 480];
    public float TurnSeconds = 3;

    /// <summary>
    /// Degrees by which the warning lines turn before the beams appear, in the same direction as the beams will.
    /// </summary>
    public float LeadInDegrees;
    public float LeadInSeconds = 1.3f;

    /// <summary>The object that turns with the beams; null for the component's own.</summary>
    public Transform? CustomPivot;
    public string LaserTemplate = "";
    public Animator? Animator;
    public Ease TurnEase = Ease.InOutQuad;
    public string ChargeSound = "";
    public string BeamSound = "";
    public bool IsClockwise;

    /// <summary>As many lasers as an attack can have. Those that the current one does not use are inactive.</summary>
    public List<GroupedLaser> Lasers = [];

    /// <summary>Beam counts still to be drawn. Each count comes up once before any is repeated.</summary>
    public List<int> RemainingLaserCounts = [];
    public Tween? TurnTween;

    /// <summary>
    /// How many more clockwise turns than others there have been; negative if there were fewer. Beyond <see
    /// cref="MaxDirectionBalance"/>, the beams turn the other way, and the count starts again.
    /// </summary>
    public int DirectionBalance;
    public int MaxDirectionBalance = 2;

    Transform TurningPart => CustomPivot ??= Transform;

    int TurnSign => IsClockwise ? -1 : 1;

    public void ShowWarningLines()
    {
        PrepareLasers();
        PickDirection();
        TurningPart.LocalRotation = -LeadInDegrees * TurnSign;
        TurnTween = TurningPart.TweenLocalRotation(0, LeadInSeconds).Ease(Ease.Linear);
        Show(isWarning: true);
        SoundManager.Instance.PlayEffect(ChargeSound);
    }

    /// <summary>Ends the last attack, and spreads a random number of lasers evenly around the centre.</summary>
    public void PrepareLasers()
    {
        CreateLasers();
        int count = PickLaserCount();
        float degreesBetweenLasers = 360f / count;
        for (int i = 0; i < Lasers.Count; i++)
        {
            Lasers[i].GameObject.SetActive(i < count);
            Lasers[i].Transform.LocalRotation = -degreesBetweenLasers * i;
            if (Lasers[i].Beam is { } line)
                line.WidthFactor = WidthRange.GetRandomFloatWithin();
        }
        GameUtilities.KillTween(TurnTween);
        TurningPart.LocalRotation = 0;
    }

    void CreateLasers()
    {
        if (Lasers.Count >= LaserCountRange[1] || LaserTemplate == "")
            return;
        foreach (GroupedLaser laser in Lasers)
            laser.GameObject.Destroy();
        Lasers = [];
        for (int i = 0; i < LaserCountRange[1]; i++)
            Lasers.Add(Templates.Create(LaserTemplate, parent: TurningPart).Get<GroupedLaser>()!);
    }

    int PickLaserCount()
    {
        if (RemainingLaserCounts.Count == 0)
        {
            for (int count = LaserCountRange[0]; count <= LaserCountRange[1]; count++)
                RemainingLaserCounts.Add(count);
        }
        int index = GameRandom.Range(0, RemainingLaserCounts.Count);
        int pickedCount = RemainingLaserCounts[index];
        RemainingLaserCounts.RemoveAt(index);
        return pickedCount;
    }

    void PickDirection()
    {
        IsClockwise = GameRandom.Range(0, 2) == 0;
        DirectionBalance += IsClockwise ? 1 : -1;
        if (DirectionBalance < -MaxDirectionBalance)
        {
            IsClockwise = true;
            DirectionBalance = 1;
        }
        else if (DirectionBalance > MaxDirectionBalance)
        {
            IsClockwise = false;
            DirectionBalance = -1;
        }
    }

    public void ShowBeams()
    {
        Show(isWarning: false);
        SoundManager.Instance.PlayEffect(BeamSound);
    }

    /// <summary>Shows either the warning lines or the beams.</summary>
    void Show(bool isWarning)
    {
        foreach (GroupedLaser laser in Lasers)
        {
            laser.WarningLine?.GameObject.SetActive(isWarning);
            laser.Beam?.GameObject.SetActive(!isWarning);
        }
    }

    public void StartRotating()
    {
        float speed = Animator.Exists() ? Animator.Speed : 1;
        if (speed == 0)
            return;
        GameUtilities.KillTween(TurnTween);
        float turn = TurnDegreesRange.GetRandomFloatWithin() * TurnSign;
        TurnTween = TurningPart
            .TweenLocalRotation(TurningPart.LocalRotation + turn, MathF.Abs(TurnSeconds / speed), shortest: false)
            .Ease(TurnEase);
    }
}

/// <summary>One beam of a group, with its thin warning line.</summary>
public partial class GroupedLaser : Component
{
    public LineRenderer? Beam;
    public LineRenderer? WarningLine;
}
