namespace Vantorix.Game;

/// <summary>Makes a line of lightning flicker by changing its texture twenty times a second.</summary>
public partial class NLightning : Component
{
    const float FlickerInterval = 0.05f;

    public Sprite[] listSprite = [];
    public LineRenderer? mLineRender;
    public float m_Timer;
    public int currentIndex;

    protected override void Wake() => mLineRender ??= Get<LineRenderer>();

    protected override void Update()
    {
        m_Timer -= Time.Delta;
        if (m_Timer > 0 || listSprite.Length < 3 || mLineRender == null)
            return;
        m_Timer = FlickerInterval;
        currentIndex = (currentIndex + Rng.Range(1, 3)) % 3;
        mLineRender.Texture = listSprite[currentIndex];
    }
}
