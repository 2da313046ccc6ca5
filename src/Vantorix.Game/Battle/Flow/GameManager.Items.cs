namespace Vantorix.Game;

public partial class GameManager
{
    const int FirstEventLevelWithItems = 22;

    /// <summary>Whether this battle offers bomb, shield and slow motion.</summary>
    public bool canShowInGameItem => isEvent ? DecodeData.Get("Level" + GAMESTATE.nameEvent, 0) >= FirstEventLevelWithItems
        : !ItemManager.isSpecialDrone && GetGameMode() is GamePlayMode.Campaign or GamePlayMode.Endless or GamePlayMode.DailyChallenge
            or GamePlayMode.HellMode or GamePlayMode.Terra or GamePlayMode.Biotox or GamePlayMode.Hydron or GamePlayMode.Void
            or GamePlayMode.Hellion or GamePlayMode.UniverseX;
}
