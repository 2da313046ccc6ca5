namespace Vantorix.Game;

/// <summary>
/// Gives the ship an electric bomb when the disc is destroyed. The ship also fires lightning for as long as it carries
/// that bomb.
/// </summary>
public class DiscBombGift : Component
{
    public LineBeamAnimator[] Beams = [];
    public float BeamSeconds = 1.3f;

    public void Play()
    {
        if (TheShip.Controller is not { } ship)
            return;
        foreach (LineBeamAnimator beam in Beams)
        {
            beam.EndAnchor = ship.Transform;
            beam.GameObject.SetActive(true);
        }
        if (BattleManager.Instance.Mode.CanTakeItems)
        {
            ActiveBoosters.BombType = (int)BombType.Electro;
            ActiveBoosters.HasBomb = true;
        }
        ship.BombType = BombType.Electro;
        CallLater(() => Array.ForEach(Beams, static beam => beam.GameObject.SetActive(false)), BeamSeconds);
    }
}
