namespace Vantorix.Game;

/// <summary>The switches of the profile-change log, as its server sets them.</summary>
public partial class ProfileCacheConfig
{
    /// <summary>Writes of pieces and crystals count as values of the server.</summary>
    public bool sOW;

    /// <summary>Values of the server go to the local key, not to a copy.</summary>
    public bool sHW = true;

    /// <summary>A server may refuse the version of the local store.</summary>
    public bool lstVer;

    public bool maOW7 = true;

    /// <summary>The clan server may be asked during a battle.</summary>
    public bool clRqInPl = true;

    /// <summary>The daily gift's day comes from the server and does not advance here.</summary>
    public bool sOWDGift;
}
