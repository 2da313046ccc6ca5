namespace Vantorix.Game;

/// <summary>
/// A place on a body for what tells one boss from the others who have it: a crown, a second pair of wings. It can't be hit, and
/// shares the colour and the end of the part that bears it.
/// </summary>
public sealed class BossSign : Component
{
    /// <summary>It shows the drawing bosses/signs/NAME-PLACE; behind the body, where most of it lies, only NAME.</summary>
    public string place = "";

    SpriteRenderer mine = null!;
    SpriteRenderer? bearer;

    /// <summary>Places for which there is no drawing stay switched off.</summary>
    public static void Give(GameObject boss, string name)
    {
        if (name == "")
            return;
        foreach (BossSign sign in boss.GetAllInChildren<BossSign>(inactive: true))
        {
            string drawing = "bosses/signs/" + name + (sign.place == "" ? "" : "-" + sign.place);
            if (!Sprite.Exists(drawing))
                continue;
            sign.Get<SpriteRenderer>()!.Sprite = Sprite.Load(drawing);
            sign.GameObject.SetActive(true);
        }
    }

    protected override void Wake() => (mine, bearer) = (Get<SpriteRenderer>()!, GetInParent<MGBaseModule>()?.hitFlash);

    protected override void LateUpdate()
    {
        if (bearer.IsAlive())
            (mine.Color, mine.Effects.Grey) = (bearer.Color, bearer.Effects.Grey);
    }
}
