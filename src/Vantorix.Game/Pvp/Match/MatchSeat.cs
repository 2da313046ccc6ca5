namespace Vantorix.Game;

/// <summary>A player who has a seat in the match, or had one when it began.</summary>
/// <param name="Number">The player's number in the room.</param>
/// <param name="Team">
/// Number of the player's team, from 0; negative until the server has formed the teams. Without teams, every player is
/// a team of one.
/// </param>
/// <param name="Exit">Why the player is out before all ships are lost; null otherwise.</param>
public sealed record MatchSeat(
    int Number,
    string Id,
    bool IsMe,
    bool IsConnected,
    int Team,
    MatchCard Card,
    MatchProgress Progress,
    MatchExit? Exit,
    bool WantsRematch
)
{
    /// <summary>
    /// The ship as its own player sees it. Before the first report from the battle, it is the one on the player's card.
    /// </summary>
    public Sprite ShipSprite
    {
        get
        {
            if (Progress.Ship == 0)
                return GetShipPicture(Card.Ship, Costumes.GetPalette(Card.Costume, Card.Skin));
            return GetShipPicture(
                Progress.Ship,
                Progress.IsGoldenGaugeFull ? "golden" : Costumes.GetPalette(Progress.Costume, Progress.Skin)
            );
        }
    }

    static Sprite GetShipPicture(int ship, string? palette) =>
        Sprite.Load(ShipLooks.GetSpriteName(Math.Clamp(ship, 1, GameNumbers.ShipCount)), palette);
}
