namespace Vantorix.Game;

/// <summary>Makes a line of lightning flicker by changing its texture twenty times a second.</summary>
public partial class FlickeringLightning : Component
{
    const float FlickerInterval = 0.05f;
    const int FrameCount = 3;

    public Sprite[] Frames = [];
    public LineRenderer? Line;
    public float SecondsToNextFrame;
    public int FrameIndex;

    protected override void Wake() => Line ??= Get<LineRenderer>();

    protected override void OnSpawned()
    {
        SecondsToNextFrame = 0;
        FrameIndex = 0;
        if (Frames.Length > 0)
            Line?.Texture = Frames[0];
    }

    protected override void Update()
    {
        SecondsToNextFrame -= Time.Delta;
        if (SecondsToNextFrame > 0 || Frames.Length < FrameCount || Line == null)
            return;
        SecondsToNextFrame = FlickerInterval;
        // A step of one or two frames never leads back to the same one.
        FrameIndex = (FrameIndex + GameRandom.Range(1, FrameCount)) % FrameCount;
        Line.Texture = Frames[FrameIndex];
    }
}
