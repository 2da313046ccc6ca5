namespace Vantorix.Game;

/// <summary>One beam of a group, with its thin warning line.</summary>
public partial class GroupedLaser : Component
{
    public LineRenderer? Beam;
    public LineRenderer? WarningLine;
}

/// <summary>
/// A rotating fan of beams. Each attack picks their number, their widths and the direction at random.
/// </summary>
public partial class RandomLaserGroup : Component
{
    public int[] LaserCountRange = [4, 7];
    public float[] WidthRange = [2, 3];
    public float[] TurnDegreesRange = [360, 480];
    public float TurnSeconds = 3;

    /// <summary>
    /// Degrees by which the warning lines turn before the beams appear, in the same direction as the beams will.
    /// </summary>
    public float LeadInDegrees;
    public float LeadInSeconds = 1.3f;
    public Transform? CustomPivot;
    public string LaserTemplate = "";
    public Animator? Animator;
    public Ease TurnEase = Ease.InOutQuad;
    public ParticleSystem? MuzzleEffect;
    public ParticleSystem? ChargeEffect;
    public string ChargeSound = "";
    public string BeamSound = "";
    public bool IsClockwise;
    public List<GroupedLaser> Lasers = [];
    public int LaserCount;
    public float DegreesBetweenLasers;

    /// <summary>Beam counts still to be drawn. Each count comes up once before any is repeated.</summary>
    public List<int> RemainingLaserCounts = [];
    public Tween? TurnTween;

    /// <summary>How many more clockwise turns than others there have been; negative if there were fewer.</summary>
    public int DirectionBalance;

    /// <summary>Beyond this, the next turn goes in the other direction.</summary>
    public int MaxDirectionBalance = 2;

    Transform TurningPart => CustomPivot ??= Transform;

    int TurnSign => IsClockwise ? -1 : 1;

    public void PrepareLasers()
    {
        CreateLasers();
        if (RemainingLaserCounts.Count == 0)
        {
            for (int count = LaserCountRange[0]; count <= LaserCountRange[1]; count++)
                RemainingLaserCounts.Add(count);
        }
        int index = GameRandom.Range(0, RemainingLaserCounts.Count);
        LaserCount = RemainingLaserCounts[index];
        RemainingLaserCounts.RemoveAt(index);
        DegreesBetweenLasers = 360f / LaserCount;
        for (int i = 0; i < Lasers.Count; i++)
        {
            Lasers[i].GameObject.SetActive(i < LaserCount);
            Lasers[i].Transform.LocalRotation = -DegreesBetweenLasers * i;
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

    public void ShowWarningLines()
    {
        PrepareLasers();
        PickDirection();
        TurningPart.LocalRotation = -LeadInDegrees * TurnSign;
        TurnTween = TurningPart.TweenLocalRotation(0, LeadInSeconds).Ease(Ease.Linear);
        Show(isWarning: true);
        ChargeEffect?.Play();
        MuzzleEffect?.Stop();
        SoundManager.Instance.PlayEffect(ChargeSound);
    }

    public void ShowBeam()
    {
        Show(isWarning: false);
        ChargeEffect?.Stop();
        MuzzleEffect?.Play();
        SoundManager.Instance.PlayEffect(BeamSound);
    }

    void Show(bool isWarning)
    {
        foreach (GroupedLaser laser in Lasers)
        {
            laser.WarningLine?.GameObject.SetActive(isWarning);
            laser.Beam?.GameObject.SetActive(!isWarning);
        }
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

    public void StartRotating()
    {
        float speed = Animator.IsAlive() ? Animator.Speed : 1;
        if (speed == 0)
            return;
        GameUtilities.KillTween(TurnTween);
        float turn = TurnDegreesRange.GetRandomFloatWithin() * TurnSign;
        TurnTween = TurningPart
            .TweenLocalRotation(TurningPart.LocalRotation + turn, MathF.Abs(TurnSeconds / speed), shortest: false)
            .Ease(TurnEase);
    }
}
