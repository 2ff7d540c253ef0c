/*
 * Keeps a value object of each kind side by side, while the QlValueType given to Get and Copy
 * picks the one that counts. ArrayDevice and ConstantValue publish what Get returns as a port.
 */
namespace Halcyra.QuickLogic;

public enum QlValueType { Float, String, Vector3, Quaternion, Component }

/// <summary>A value of whichever class its list wants.</summary>
public class AnyValue
{
    public QlFloat Float = new();
    public QlString String = new();
    public QlVector3 Vector3 = new();
    public QlQuaternion Quaternion = new();
    public QlComponent Component = new();

    public QlValue Get(QlValueType type) => type switch
    {
        QlValueType.String => String,
        QlValueType.Vector3 => Vector3,
        QlValueType.Quaternion => Quaternion,
        QlValueType.Component => Component,
        _ => Float,
    };

    /// <summary>Takes over what another one holds.</summary>
    public void Copy(AnyValue other, QlValueType type)
    {
        // Writes into the existing object instead of replacing it, since a port may already refer
        // to it. The values of other types stay as they were.
        switch (type)
        {
            case QlValueType.Float: Float.Value = other.Float.Value; break;
            case QlValueType.String: String.Value = other.String.Value; break;
            case QlValueType.Vector3: Vector3.Value = other.Vector3.Value; break;
            case QlValueType.Quaternion: Quaternion.Value = other.Quaternion.Value; break;
            case QlValueType.Component: Component.Value = other.Component.Value; break;
        }
    }
}
