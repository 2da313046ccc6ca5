namespace Vantorix.Game;

/// <summary>A ball that rises over the field and is gone.</summary>
public partial class BulletJoker : Component
{
    public SpriteRenderer sprBall = null!;

    /// <summary>The last one is never drawn.</summary>
    public Sprite[] listSprBall = [];

    protected override void OnEnable()
    {
        if (listSprBall.Length > 1)
            sprBall.Sprite = listSprBall[Rng.Range(0, listSprBall.Length - 1)];
        Transform.TweenY(8, Rng.Range(6, 10)).OnComplete(() => PoolUtils.Despawn(Transform));
    }
}

/// <summary>Flickers a line of lightning: another picture twenty times a second.</summary>
public partial class NLightning : Component
{
    const float Every = 0.05f;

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
        m_Timer = Every;
        currentIndex = (currentIndex + Rng.Range(1, 3)) % 3;
        mLineRender.Texture = listSprite[currentIndex];
    }
}

/// <summary>Switches off the object that holds it when it meets a wall.</summary>
public partial class BulletCollision : Component
{
    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Layer == Layers.Wall)
            Transform.Parent?.GameObject.SetActive(false);
    }
}

/// <summary>Marks what shoots.</summary>
public partial class EShoot : Component;
