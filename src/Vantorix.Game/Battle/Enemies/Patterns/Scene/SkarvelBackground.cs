/*
 * Stretches one picture over a tiled area in Start, then lets Update slide it by a fraction of one
 * tile, sideways or vertically, measured from the position it had at the start.
 */
namespace Vantorix.Game;

/// <summary>A sky that runs past: one for each of the first levels, any of them later.</summary>
public partial class SkarvelBackground : SkarvelComponent
{
    public float _Speed = 0.1f;

    /// <summary>Runs sideways.</summary>
    public bool vez;
    public Sprite[] mater = [];

    SpriteRenderer? picture;
    Vector2 rest;

    protected override void Start()
    {
        picture = Get<SpriteRenderer>();
        rest = Transform.LocalPosition;
        int level = GameManager.levelScene;
        if (picture == null || mater.Length == 0)
            return;
        // The level's own picture shows only while the stored level equals the current one;
        // otherwise the choice is random.
        bool isNew = DecodeData.Get(GAMESTATE.LEVEL) == level && level is >= 1 and <= 5 && level <= mater.Length;
        picture.Sprite = isNew ? mater[level - 1] : mater.GetRandomELement();
        picture.DrawMode = DrawMode.Tiled;
        picture.Size = picture.Sprite.Size * 2 + new Vector2(8, 14);
    }

    protected override void Update()
    {
        if (picture?.Sprite == null)
            return;
        // At speed 0.1, 25 seconds give 0.5, half a tile. The drop from nearly 1 to 0 spans one
        // tile, so the pattern repeats.
        float part = (float)(Time.Now * _Speed % 1);
        Transform.LocalPosition = rest - (vez ? new Vector2(part * picture.Sprite.Size.X, 0) : new Vector2(0, part * picture.Sprite.Size.Y));
    }
}
