namespace Vantorix.Game;

/// <summary>Makes a line of lightning flicker by changing its texture twenty times a second.</summary>
public partial class FlickeringLightning : Component
{
    const float FlickerInterval = 0.05f;

    public Sprite[] Frames = [];
    public LineRenderer? Line;
    public float SecondsToNextFrame;
    public int FrameIndex;

    protected override void Wake() => Line ??= Get<LineRenderer>();

    protected override void Update()
    {
        SecondsToNextFrame -= Time.Delta;
        if (SecondsToNextFrame > 0 || Frames.Length < 3 || Line == null)
            return;
        SecondsToNextFrame = FlickerInterval;
        FrameIndex = (FrameIndex + GameRandom.Range(1, 3)) % 3;
        Line.Texture = Frames[FrameIndex];
    }
}
