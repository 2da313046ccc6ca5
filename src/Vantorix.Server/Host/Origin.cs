using System.Net;
using System.Net.Sockets;

namespace Vantorix.Server;

/// <summary>Where somebody comes from.</summary>
/// <param name="IsHere">From this machine, or through a forwarder on it that does not say for whom.</param>
/// <param name="IsClaimed">A forwarder on this machine has said so, or a stranger whose words it passes on.</param>
public readonly record struct Origin(string Name, bool IsHere, bool IsClaimed = false)
{
    public static readonly Origin Here = new("here", IsHere: true);

    const string Forwarded = "X-Forwarded-For";

    /// <summary>A house of the newer network has as many addresses as it likes, which begin alike.</summary>
    const int HouseBytes = 8;

    public static Origin Of(HttpContext context)
    {
        IPAddress? from = context.Connection.RemoteIpAddress;
        bool isNear = from == null || IPAddress.IsLoopback(from);
        if (isNear)
        {
            // Its forwarder adds whom it has heard itself as the last one; the others are what that one claims.
            string last = context.Request.Headers[Forwarded].ToString().Split(',')[^1].Trim();
            if (!IPAddress.TryParse(last, out from))
                return Here;
        }
        return new(NameOf(from!), IsHere: false, isNear);
    }

    public static string NameOf(IPAddress from)
    {
        if (from.IsIPv4MappedToIPv6)
            from = from.MapToIPv4();
        return from.AddressFamily == AddressFamily.InterNetworkV6 ? Convert.ToHexString(from.GetAddressBytes()[..HouseBytes]) : from.ToString();
    }
}
