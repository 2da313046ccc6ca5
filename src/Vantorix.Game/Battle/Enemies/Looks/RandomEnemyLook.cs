namespace Vantorix.Game;

/// <summary>
/// Gives an enemy one of several looks each time it is enabled, and removes it once it has left the field.
/// </summary>
public partial class RandomEnemyLook : Component
{
    public SpriteRenderer Body = null!;
    public SpriteRenderer RightWing = null!;
    public SpriteRenderer LeftWing = null!;
    public Sprite[] BodySprites = [];
    public Sprite[] WingSprites = [];
    public Animator? Animator;

    int lookIndex;

    protected override void OnEnable()
    {
        lookIndex = GameRandom.Range(0, BodySprites.Length);
        Show();
    }

    protected override void Start()
    {
        // The enemy's usual look has replaced the sprites since OnEnable.
        Show();
    }

    void Show()
    {
        Body.Sprite = BodySprites[lookIndex];
        RightWing.Sprite = LeftWing.Sprite = WingSprites[lookIndex];
        // Lets it beat its wings, as other enemies do.
        Animator?.SetInt("state", 1);
    }

    protected override void Update()
    {
        const float Bottom = -7;
        if (Transform.Position.Y < Bottom)
            GameObject.SetActive(false);
    }
}
