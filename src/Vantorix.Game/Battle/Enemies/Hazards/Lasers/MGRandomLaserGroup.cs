namespace Vantorix.Game;

/// <summary>One beam of a group, with its thin warning line.</summary>
public partial class MGBoxLaser : Component
{
    public LineRenderer? line;
    public LineRenderer? painter;
}

/// <summary>
/// A rotating fan of beams. Each attack picks their number, their widths and the direction at random.
/// </summary>
public partial class MGRandomLaserGroup : Component
{
    public int[] numLasers = [4, 7];
    public float[] width = [2, 3];
    public float[] degrees = [360, 480];
    public float duration = 3;

    /// <summary>
    /// Degrees and seconds that the warning lines turn in advance, in the same direction as the beams will.
    /// </summary>
    public float leadIn;
    public float leadTime = 1.3f;
    public Transform? rotateContainer;
    public string templateLaser = "";
    public Animator? anim;
    public Ease rotationEase = Ease.InOutQuad;
    public ParticleSystem? fxMuzzle;
    public ParticleSystem? fxCharge;
    public string acCharge = "";
    public string acBeam = "";
    public bool isClockwise;
    public List<MGBoxLaser> lasers = [];
    public int laserCount;
    public float angleGap;

    /// <summary>Beam counts still to be drawn. Each count comes up once before any is repeated.</summary>
    public List<int> cNumLaser = [];
    public Tween? twn;

    /// <summary>Balance of the directions so far, and the limit from which the opposite direction is forced.</summary>
    public int rnd;
    public int maxRnd = 2;

    Transform Pivot => rotateContainer ??= Transform;

    public void InitLasers()
    {
        MakeLasers();
        if (cNumLaser.Count == 0)
            cNumLaser.AddRange(Enumerable.Range(numLasers[0], numLasers[1] - numLasers[0] + 1));
        int index = Rng.Range(0, cNumLaser.Count);
        laserCount = cNumLaser[index];
        cNumLaser.RemoveAt(index);
        angleGap = 360f / laserCount;
        for (int i = 0; i < lasers.Count; i++)
        {
            lasers[i].GameObject.SetActive(i < laserCount);
            lasers[i].Transform.LocalRotation = -angleGap * i;
            if (lasers[i].line is { } line)
                line.Width = width.GetRandomWithin();
        }
        MGUtils.KillTween(twn);
        Pivot.LocalRotation = 0;
    }

    void MakeLasers()
    {
        if (lasers.Count >= numLasers[1] || templateLaser == "")
            return;
        foreach (MGBoxLaser laser in lasers)
            laser.GameObject.Destroy();
        lasers =
        [
            .. Enumerable
                .Range(0, numLasers[1])
                .Select(_ => Templates.Create(templateLaser, parent: Pivot).Get<MGBoxLaser>()!),
        ];
    }

    public void ShowPainter()
    {
        InitLasers();
        PickDirection();
        Pivot.LocalRotation = -leadIn * Side;
        twn = Pivot.TweenLocalRotation(0, leadTime).Ease(Ease.Linear);
        Show(aims: true);
        fxCharge?.Play();
        fxMuzzle?.Stop();
        SoundManager.Instance.PlaySoundFx(acCharge);
    }

    public void ShowBeam()
    {
        Show(aims: false);
        fxCharge?.Stop();
        fxMuzzle?.Play();
        SoundManager.Instance.PlaySoundFx(acBeam);
    }

    void Show(bool aims)
    {
        foreach (MGBoxLaser laser in lasers)
        {
            laser.painter?.GameObject.SetActive(aims);
            laser.line?.GameObject.SetActive(!aims);
        }
    }

    int Side => isClockwise ? -1 : 1;

    void PickDirection()
    {
        isClockwise = Rng.Range(0, 2) == 0;
        rnd += isClockwise ? 1 : -1;
        if (rnd < -maxRnd)
        {
            isClockwise = true;
            rnd = 1;
        }
        else if (rnd > maxRnd)
        {
            isClockwise = false;
            rnd = -1;
        }
    }

    public void StartRotating()
    {
        float speed = anim.IsAlive() ? anim.Speed : 1;
        if (speed == 0)
            return;
        MGUtils.KillTween(twn);
        float turn = degrees.GetRandomWithin() * Side;
        twn = Pivot
            .TweenLocalRotation(Pivot.LocalRotation + turn, MathF.Abs(duration / speed), shortest: false)
            .Ease(rotationEase);
    }
}
