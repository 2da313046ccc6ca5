using System.Text.Json;

namespace Vantorix.Game;

/// <summary>How the profile-change log works, and what its server may decide in the game. The operator's file sets it; what that leaves out stays as here.</summary>
public partial class ProfileCacheConfig
{
    /// <summary>Changes are written down; they are sent.</summary>
    public bool enabled = true, upload = true;

    /// <summary>Most that wait, most that are sent at once.</summary>
    public int limit = 1000, perReq = 100;

    /// <summary>Seconds until an upload is given up, and until the next try.</summary>
    public int timeout = 10, recon = 30;

    /// <summary>The server's corrections count at all. Writes of pieces and crystals then count as its values.</summary>
    public bool sOW;

    /// <summary>Values of the server go to the local key, not to a copy.</summary>
    public bool sHW = true;

    // What a correction may touch.
    public bool sOWCrystal = true, sOWPiece = true, sOWTicket, sOWChest, sOWStone, sOWShip, sOWDrone, sOWStar, sOWExItem, sOWTalent, sOWPilot;

    /// <summary>The daily gift's day comes from the server and does not advance here.</summary>
    public bool sOWDGift;

    /// <summary>A server may refuse the version of the local store.</summary>
    public bool lstVer;

    public bool maOW7 = true;

    /// <summary>The clan server may be asked during a battle.</summary>
    public bool clRqInPl = true;

    static readonly JsonSerializerOptions Format = new() { IncludeFields = true };

    /// <summary>None for what cannot be read.</summary>
    public static ProfileCacheConfig? Parse(string? text)
    {
        try
        {
            ProfileCacheConfig? read = string.IsNullOrEmpty(text) ? null : JsonSerializer.Deserialize<ProfileCacheConfig>(text, Format);
            read?.Complete();
            return read;
        }
        catch (JsonException error)
        {
            Log.Error("The settings of the profile log cannot be read: " + error.Message);
            return null;
        }
    }

    /// <summary>Whoever asks for a ship finds a number, and nobody waits for ever.</summary>
    void Complete()
    {
        shipDmgMul = [.. (shipDmgMul ?? []).Concat(Enumerable.Repeat(1f, SyncDataUtil.MAX_SHIP)).Take(SyncDataUtil.MAX_SHIP)];
        (limit, perReq, timeout, recon) = (Math.Max(1, limit), Math.Clamp(perReq, 1, 200), Math.Max(1, timeout), Math.Max(1, recon));
    }
}
