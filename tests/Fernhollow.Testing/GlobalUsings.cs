global using System.Numerics;
global using Fernhollow.Engine.Controls;
global using Fernhollow.Engine.Device;
global using Fernhollow.Engine.Drawing;
global using Fernhollow.Engine.Input;
global using Fernhollow.Engine.Layout;
global using Fernhollow.Engine.Scenes;
global using Fernhollow.Engine.Text;
